#include "Bench.h"

#include "engine/Camera.h"
#include "engine/FrameLoop.h"
#include "engine/SceneObject.h"

#include <cstdio>

// Draws the first frame of an empty game and then prints "first_frame". The time until then is measured from outside.
int RunStart()
{
    if (!FrameLoop::Start({.waitsForDisplay = false}))
        return 1;
    SceneObject::Create("Camera")->Add<Camera>()->background = {0.2f, 0.3f, 0.4f};
    FrameLoop::Advance(1 / 60.0f);
    std::fputs("first_frame\n", stderr);
    FrameLoop::Stop();
    return 0;
}
