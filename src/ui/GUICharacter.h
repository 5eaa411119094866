#pragma once

#include "engine/Component.h"
#include "fighters/CharacterNameType.h"
#include "fighters/FighterTypes.h"

// A fighter as the menus show it: alone, with a second look, or another one each time.
class GUICharacter : public Component
{
public:
    std::vector<CharacterNameType> characterNameTypes; // whom it stands for
    CharacterMode characterMode = CharacterMode::Single;

    REFLECT(GUICharacter, characterNameTypes, characterMode)
};
