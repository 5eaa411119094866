#pragma once

#include "ui/Tweener.h"

class Camera;

// Changes how much of the world its object's camera shows, said by the angle from its lowest to its highest point.
class TweenFOV : public Tweener
{
public:
    void OnFrame() override;

    float beginFOV = 0, endFOV = 0; // degrees
    Event<> OnFovUpdate; // each frame while it is enabled, before the change

    static float FieldOfView(const Camera& camera); // degrees
    static void SetFieldOfView(Camera& camera, float degrees);

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    REFLECT(TweenFOV, beginFOV, endFOV)
};
