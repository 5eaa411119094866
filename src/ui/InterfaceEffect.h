#pragma once

#include "render/EffectType.h"

class Renderer;
class SceneObject;
class Transform;

// An effect on a screen or a popup, `in front of` a part of it, or behind with -1. Its place is the parent's.
SceneObject* ShowInterfaceEffect(EffectType type, Transform* parent, const Renderer* part, int32_t inFront = 1);
