#pragma once

#include "ui/GUIPopup.h"

class GUIButton;

// What has come with this version, seen as two silhouettes.
class WhatsNewPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    using GUIPopup::Hide;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

private:
    Ref<GUIButton> buttonRateUs, closeButtonAdditional;
    Ref<SceneObject> leftPlace, rightPlace; // where they stand

    REFLECT(WhatsNewPopup, buttonRateUs, closeButtonAdditional, leftPlace, rightPlace)
};
