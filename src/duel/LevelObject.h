#pragma once

#include "core/TemplateSocket.h"
#include "engine/Component.h"

ENUM(LevelObjectType, None = 0, Character = 1, Weapon = 2, Bird = 4, Target = 5, Apple = 7, AppleBoy = 8, PowerUp = 9,
     AppleGreen = 10, Lemon = 11, Orange = 12, Pear = 13, Pineapple = 14, Pumpkin = 15)

// Base of the objects of a match, such as fighters, weapons and birds.
class LevelObject : public Component
{
public:
    LevelObjectType Type() const { return type; }

protected:
    LevelObjectType type{};
    REFLECT_IN_SOURCE(LevelObject)
};

using ObjectTemplate = TemplateSocket<LevelObjectType>;
