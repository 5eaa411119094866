#pragma once

#include "engine/Component.h"

class CharacterBase;

// Stars that circle over a fighter who waits for the last blow. They vanish when the blow strikes or he falls.
class DazedStars : public Component
{
public:
    static void CircleOver(CharacterBase& character);

    void OnAfterFrame() override;

private:
    Ref<CharacterBase> character;

    REFLECT(DazedStars, character)
};
