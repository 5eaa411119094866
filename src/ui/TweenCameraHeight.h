#pragma once

#include "ui/Tweener.h"

// Narrows the view to a strip across the middle of the window.
class TweenCameraHeight : public Tweener
{
public:
    float beginHeight = 0, endHeight = 0; // shares of the window

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenCameraHeight, beginHeight, endHeight)
};
