#include "duel/DefaultLocationRepresentation.h"

#include "engine/SceneObject.h"
#include "engine/Screen.h"

void DefaultLocationRepresentation::OnCreate()
{
    GUIOrientationManger_OnDeviceOrientationChanged(GUIOrientationManger::currentRotationType);
    GUIOrientationManger::OnDeviceOrientationChanged +=
        {this, &DefaultLocationRepresentation::GUIOrientationManger_OnDeviceOrientationChanged};
}

void DefaultLocationRepresentation::OnDestroy()
{
    GUIOrientationManger::OnDeviceOrientationChanged -=
        {this, &DefaultLocationRepresentation::GUIOrientationManger_OnDeviceOrientationChanged};
}

void DefaultLocationRepresentation::GUIOrientationManger_OnDeviceOrientationChanged(
    GUILayouterRotationType rotationType)
{
    const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    const bool isPad = aspect >= 2 || aspect <= 0.5f;
    if (rotationType == GUILayouterRotationType::Landscape)
        SetScale(isPad ? scalePadLandscape : scalePhoneLandscape);
    else
        SetScale(isPad ? scalePadPortrait : scalePhonePortrait);
}

float DefaultLocationRepresentation::Scale() const { return GetTransform()->LocalScale().x; }
void DefaultLocationRepresentation::SetScale(float value) { GetTransform()->SetLocalScale({value, value, 1}); }
