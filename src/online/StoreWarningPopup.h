#pragma once

#include "ui/GUIPopup.h"

class GUIButton;

// Whether progress may be kept in the cloud.
class StoreWarningPopup : public GUIPopup
{
public:
    static inline Event<> OnStoreProgressResumed; // whatever the answer

    static SceneObject* MakeTemplate();

    void OnEnable() override;

private:
    void Answer(bool isNeeded);
    void Yes() { Answer(true); }
    void No() { Answer(false); }

    Ref<GUIButton> yesButton, noButton;

    REFLECT(StoreWarningPopup, yesButton, noButton)
};
