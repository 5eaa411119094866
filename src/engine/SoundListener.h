#pragma once

#include "engine/Component.h"

// The place in the scene where sounds are heard. Without a listener, no new sound is heard.
class SoundListener : public Component
{
public:
    void OnAfterFrame() override;

    REFLECT(SoundListener)
};
