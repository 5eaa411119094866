#pragma once

#include "ui/GUIPopup.h"

class GUIButton;

// Asks whether the player really wants to leave a tournament or an online duel.
class LeavingTournamentPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate(); // for the tournament
    static SceneObject* MakeBattleTemplate();

    void OnEnable() override;
    bool IsLeave() const { return isLeave; }

private:
    static SceneObject* Make(const std::string& title, const std::string& text);
    void Yes();
    void No();

    Ref<GUIButton> yesButton, noButton;

    bool isLeave = false;

    REFLECT(LeavingTournamentPopup, yesButton, noButton)
};
