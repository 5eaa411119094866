#pragma once

#include "ui/Tweener.h"

// Changes how much of the world its object's camera shows.
class TweenCameraSize : public Tweener
{
public:
    float beginSize = 0, endSize = 0; // units from the middle of the view to its upper edge

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenCameraSize, beginSize, endSize)
};
