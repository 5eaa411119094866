#include "ui/GUIOrientationManger.h"

#include "engine/Screen.h"
#include "ui/SizeHelper.h"

REFLECT_FIELDS(GUIOrientationManger)

void GUIOrientationManger::OnCreate()
{
    SingletonComponent::OnCreate();
    ListenWhileEnabled(Screen::OnResized, &GUIOrientationManger::Screen_OnResized);
    Screen_OnResized();
}

void GUIOrientationManger::Rotate(GUILayouterRotationType type)
{
    currentRotationType = type;
    SizeHelperSettings::Instance()->Turn(type == GUILayouterRotationType::Portrait);
    OnDeviceOrientationChanged(type);
}

void GUIOrientationManger::Screen_OnResized()
{
    Screen::Width() < Screen::Height() ? RotateToPortrait() : RotateToLandscape();
}
