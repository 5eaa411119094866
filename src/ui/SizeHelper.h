#pragma once

#include "engine/Maths.h"
#include "engine/Reflect.h"

ENUM(SizeFactor, One = 0, MaxFactor = 1, MinFactor = 2, TwoFactor = 3, HeightFactor = 4, WidthFactor = 5,
     MirrorTwoFactor = 6, OnlyWidhtFactor = 7, OnlyHeightFactor = 8)

// Fits what was placed for the design's size to the size that the interface has.
class SizeHelper
{
public:
    static Vector2 Factors(); // how much wider and higher it is
    static Vector3 RecalculateByFactor(Vector3 baseValue, SizeFactor type);
};
