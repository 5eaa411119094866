#include "ui/TweenFOV.h"

#include "engine/Camera.h"

void TweenFOV::OnFrame()
{
    OnFovUpdate();
    Tweener::OnFrame();
}

void TweenFOV::TweenUpdateRuntime(float value, bool)
{
    constexpr float distance = 637.4f; // units; from there, 60 degrees show a view of the interface's height
    if (auto* camera = Owner()->Get<Camera>())
        camera->halfHeight = distance * std::tan(Lerp(beginFOV, endFOV, value) / 2 * radiansPerDegree);
}
