#include "ui/GUIOrientationManger.h"

#include "engine/Screen.h"

void GUIOrientationManger::OnCreate()
{
    SingletonComponent::OnCreate();
    Screen::OnResized += {this, &GUIOrientationManger::Screen_OnResized};
    Screen_OnResized();
}

void GUIOrientationManger::Screen_OnResized()
{
    using enum GUILayouterRotationType;
    currentRotationType = Screen::Width() < Screen::Height() ? Portrait : Landscape;
    OnDeviceOrientationChanged(currentRotationType);
}
