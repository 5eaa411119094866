#include "ui/TweenCameraSize.h"

#include "engine/Camera.h"

void TweenCameraSize::TweenUpdateRuntime(float value, bool)
{
    if (auto* camera = Owner()->Get<Camera>())
        camera->halfHeight = Lerp(beginSize, endSize, value);
}
