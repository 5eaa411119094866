#pragma once

#include "engine/Component.h"

class CharacterBase;
class Sprite;

// The dark ellipse on the floor under a fighter. It stays below the body, also of a lying one, and pales as that rises.
class GroundShadow : public Component
{
public:
    static void AddTo(CharacterBase* character); // a template

    void OnEnable() override;

private:
    void Graphics_OnBeforeDrawing();

    Ref<CharacterBase> character;
    Ref<Sprite> sprite;

    REFLECT(GroundShadow, character, sprite)
};
