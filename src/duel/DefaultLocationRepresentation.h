#pragma once

#include "engine/Component.h"
#include "ui/GUIOrientationManger.h"

// Scales the location behind the menus to suit the kind of screen. Nothing uses it.
class DefaultLocationRepresentation : public Component
{
public:
    void OnCreate() override;
    void OnDestroy() override;

    float Scale() const;
    void SetScale(float value);

private:
    void GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType rotationType);

    // Template values
    float scalePadPortrait = 6350, scalePadLandscape = 6050;
    float scalePhonePortrait = 6200, scalePhoneLandscape = 5550;

    REFLECT(DefaultLocationRepresentation, scalePadPortrait, scalePadLandscape, scalePhonePortrait, scalePhoneLandscape)
};
