#include "ui/TweenCameraHeight.h"

#include "engine/Camera.h"

void TweenCameraHeight::TweenUpdateRuntime(float value, bool)
{
    const float height = Lerp(beginHeight, endHeight, value);
    if (auto* camera = Owner()->Get<Camera>())
        camera->viewport = {0, (1 - height) / 2, 1, height};
}
