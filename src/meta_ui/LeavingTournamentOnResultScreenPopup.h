#pragma once

#include "ui/GUIPopup.h"

class GUIButton;
class SkeletonAnimation;

ENUM(SavingState, None = 0, ExitWithSave = 1, ExitWithoutSave = 2)

// Whether the player's place in the tournament shall be kept, for a video, when leaving between two duels.
class LeavingTournamentOnResultScreenPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    ::SavingState SavingState() const { return savingState; }

private:
    void Leave();
    void SaveForVideo();

    // Template values
    Ref<GUIButton> leaveButton, saveForVideoButton;
    Ref<SceneObject> feet; // where the player's fighter stands

    ::SavingState savingState = SavingState::None;

    REFLECT(LeavingTournamentOnResultScreenPopup, leaveButton, saveForVideoButton, feet)
};
