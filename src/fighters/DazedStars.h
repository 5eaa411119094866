#pragma once

#include "engine/Component.h"

class CharacterBase;

// Stars circle over who waits for the last blow, until it strikes or he falls.
class DazedStars : public Component
{
public:
    static void CircleOver(CharacterBase& character);

    void OnAfterFrame() override;

private:
    Ref<CharacterBase> character;

    REFLECT(DazedStars, character)
};
