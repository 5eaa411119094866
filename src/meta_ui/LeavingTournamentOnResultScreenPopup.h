#pragma once

#include "ui/GUIPopup.h"

class GUIButton;
class ShownFighter;

ENUM(SavingState, None = 0, ExitWithSave = 1, ExitWithoutSave = 2)

// Shown when the player leaves a tournament after a duel. He can keep his place for a video, or for gems if no video is
// available.
class LeavingTournamentOnResultScreenPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    ::SavingState SavingState() const { return savingState; }

private:
    void Leave();
    void SaveForVideo();
    void SaveForGems();

    // Template values
    Ref<GUIButton> leaveButton, saveForVideoButton, saveForGemsButton;
    Ref<ShownFighter> fighter; // the player's

    ::SavingState savingState = SavingState::None;

    REFLECT(LeavingTournamentOnResultScreenPopup, leaveButton, saveForVideoButton, saveForGemsButton, fighter)
};
