#pragma once

#include "duel/LocationLayer.h"

class Sprite;

// Ends in a strip of ground as wide as the location.
class LocationGroundLayer : public LocationLayer
{
public:
    void Init(float locationWidth, float locationHeight) override;

private:
    Ref<Sprite> ground; // its origin is the left edge
    REFLECT(LocationGroundLayer, ground)
};
