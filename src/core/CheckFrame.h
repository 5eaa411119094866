#pragma once

#include "engine/Component.h"

// Destroys itself in its second frame.
class CheckFrame : public Component
{
public:
    void OnFrame() override
    {
        if (++frameCnt == 2)
            Destroy();
    }

private:
    int32_t frameCnt = 0;

    REFLECT(CheckFrame)
};
