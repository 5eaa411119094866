#pragma once

#include "ui/GUIPopup.h"

class GUIButton;
class ShownFighter;

ENUM(SavingState, None = 0, ExitWithSave = 1, ExitWithoutSave = 2)

// Whether the player's place in the tournament shall be kept when leaving between two duels: for a video, or for gems
// while there is none.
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
