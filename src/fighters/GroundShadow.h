#pragma once

#include "engine/Component.h"

class CharacterBase;
class Sprite;

// The dark ellipse on the floor under a fighter who stands or lies. It fades as the body rises.
class GroundShadow : public Component
{
public:
    static void AddTo(CharacterBase* character); // the fighter's template

    void OnEnable() override;

private:
    void Graphics_OnBeforeDrawing();

    Ref<CharacterBase> character;
    Ref<Sprite> sprite;

    REFLECT(GroundShadow, character, sprite)
};
