#pragma once

#include "engine/Component.h"

// Finds the zone of a struck bone by its name. The zone decides damage and push.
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
