#pragma once

#include "engine/Component.h"

// Starts a test scene from the same preferences each time: all lessons seen, sound off. Nothing uses it.
class SettingsSetter : public Component
{
public:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    REFLECT(SettingsSetter)
};
