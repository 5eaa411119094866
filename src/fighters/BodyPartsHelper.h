#pragma once

#include "engine/Component.h"

// Turns the name of a struck bone into the zone that decides damage and push.
class BodyPartsHelper : public Component
{
public:
    enum BodyPartsType : int32_t
    {
        BodyPartsTypeNone,
        BodyPartsTypeHead,
        BodyPartsTypeBody,
        BodyPartsTypeLegs
    };

    static BodyPartsType TypeByName(std::string_view boneName);
};
