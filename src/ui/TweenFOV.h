#pragma once

#include "ui/Tweener.h"

class Camera;

// Changes how much of the world its object's camera shows, given as a vertical field of view.
class TweenFOV : public Tweener
{
public:
    void OnFrame() override;

    float beginFOV = 0, endFOV = 0; // degrees
    Event<> OnFovUpdate; // sent in each frame while the tween runs, before the change

    static float FieldOfView(const Camera& camera); // degrees
    static void SetFieldOfView(Camera& camera, float degrees);

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenFOV, beginFOV, endFOV)
};
