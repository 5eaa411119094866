#pragma once

#include "engine/Component.h"

// Resets the preferences for a test scene: most lessons seen, sound off. Nothing uses it.
class SettingsSetter : public Component
{
public:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    REFLECT(SettingsSetter)
};
