#pragma once

#include "duel/LocationLayer.h"

class Sprite;

// A layer with a strip of ground as wide as the location. Nothing uses it.
class LocationGroundLayer : public LocationLayer
{
public:
    void Init(float locationWidth, float locationHeight) override;

private:
    Ref<Sprite> ground; // its origin is the left edge
    REFLECT(LocationGroundLayer, ground)
};
