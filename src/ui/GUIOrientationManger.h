#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

ENUM(GUILayouterRotationType, Both = 0, Portrait = 1, Landscape = 2)

// Raises an event when the screen is turned or the window is resized.
class GUIOrientationManger : public SingletonComponent<GUIOrientationManger>
{
public:
    static inline GUILayouterRotationType currentRotationType = GUILayouterRotationType::Landscape;
    static inline Event<GUILayouterRotationType> OnDeviceOrientationChanged;

    void OnCreate() override;

    GUILayouterRotationType CurrentRotationType() const { return currentRotationType; }
    void RotateToPortrait() { Rotate(GUILayouterRotationType::Portrait); }
    void RotateToLandscape() { Rotate(GUILayouterRotationType::Landscape); }

private:
    void Rotate(GUILayouterRotationType type);
    void Screen_OnResized();

    REFLECT_IN_SOURCE(GUIOrientationManger)
};
