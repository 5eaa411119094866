#pragma once

#include "engine/Component.h"

// The ear in the scene: without one nothing is heard.
class SoundListener : public Component
{
public:
    void OnAfterFrame() override;

    REFLECT(SoundListener)
};
