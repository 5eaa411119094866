#include "ui/TweenFOV.h"

#include "engine/Camera.h"

void TweenFOV::OnFrame()
{
    OnFovUpdate();
    Tweener::OnFrame();
}

constexpr float distance = 637.4f; // units; from this distance, 60 degrees show the interface's height of 736

float TweenFOV::FieldOfView(const Camera& camera)
{
    return 2 * std::atan(camera.halfHeight / distance) / radiansPerDegree;
}

void TweenFOV::SetFieldOfView(Camera& camera, float degrees)
{
    camera.halfHeight = distance * std::tan(degrees / 2 * radiansPerDegree);
}

void TweenFOV::TweenUpdateRuntime(float value, bool)
{
    if (auto* camera = Owner()->Get<Camera>())
        SetFieldOfView(*camera, Lerp(beginFOV, endFOV, value));
}
