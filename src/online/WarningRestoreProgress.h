#pragma once

#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;

// Warns the player that his choice would replace the better progress.
class WarningRestoreProgress : public GUIPopup
{
public:
    static inline Event<bool> OnButtonClicked; // true: the player confirms his choice

    static SceneObject* MakeTemplate();

    void OnEnable() override;

private:
    void Answer(bool isYes);
    void Yes() { Answer(true); }
    void No() { Answer(false); }

    // Template values
    Ref<GUIButton> yesButton, noButton;
    Ref<FlatTextMesh> topLabelDescription, botLabelDescription;

    REFLECT(WarningRestoreProgress, yesButton, noButton, topLabelDescription, botLabelDescription)
};
