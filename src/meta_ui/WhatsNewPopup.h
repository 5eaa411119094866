#pragma once

#include "ui/GUIPopup.h"

class GUIButton;

// Announces the two new fighters of this version, shown as silhouettes.
class WhatsNewPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    using GUIPopup::Hide;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

private:
    Ref<GUIButton> buttonRateUs, closeButtonAdditional;
    Ref<SceneObject> leftPlace, rightPlace; // where the silhouettes stand

    REFLECT(WhatsNewPopup, buttonRateUs, closeButtonAdditional, leftPlace, rightPlace)
};
