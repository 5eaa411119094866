#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

ENUM(GUILayouterRotationType, Both = 0, Portrait = 1, Landscape = 2)

// Tells everybody when the screen was turned or resized.
class GUIOrientationManger : public SingletonComponent<GUIOrientationManger>
{
public:
    static inline GUILayouterRotationType currentRotationType = GUILayouterRotationType::Landscape;
    static inline Event<GUILayouterRotationType> OnDeviceOrientationChanged;

    void OnCreate() override;

private:
    void Screen_OnResized();

    REFLECT(GUIOrientationManger)
};
