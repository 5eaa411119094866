#pragma once

#include "render/EffectType.h"

class Renderer;
class SceneObject;
class Transform;

// Shows an effect on a screen or a popup, at the parent's place. With `inFront` 1 it is drawn in front of `part`, with
// -1 behind it.
SceneObject* ShowInterfaceEffect(EffectType type, Transform* parent, const Renderer* part, int32_t inFront = 1);
