#pragma once

#include "core/CharacterNameType.h"
#include "core/FighterTypes.h"
#include "engine/Component.h"

// A fighter as the menus show it: alone, with a second look, or another one each time.
class GUICharacter : public Component
{
public:
    std::vector<CharacterNameType> characterNameTypes; // whom it stands for
    CharacterMode characterMode = CharacterMode::Single;

    REFLECT(GUICharacter, characterNameTypes, characterMode)
};
