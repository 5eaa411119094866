#pragma once

#include "ui/GUIPopup.h"

class GUIButton;

// Asks whether progress may be saved in the cloud.
class StoreWarningPopup : public GUIPopup
{
public:
    static inline Event<> OnStoreProgressResumed; // raised after either answer

    static SceneObject* MakeTemplate();

    void OnEnable() override;

private:
    void Answer(bool isNeeded);
    void Yes() { Answer(true); }
    void No() { Answer(false); }

    Ref<GUIButton> yesButton, noButton;

    REFLECT(StoreWarningPopup, yesButton, noButton)
};
