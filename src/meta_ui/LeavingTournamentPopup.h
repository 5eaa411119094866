#pragma once

#include "ui/GUIPopup.h"

class GUIButton;

// Whether to leave what one doesn't leave by mistake: the tournament, a duel whose opponent waits, or the whole game.
class LeavingTournamentPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate(); // for the tournament
    static SceneObject* MakeBattleTemplate();
    static SceneObject* MakeGameTemplate();

    void OnEnable() override;
    bool IsLeave() const { return isLeave; }

private:
    static SceneObject* Make(const std::string& title, const std::string& text, const std::string& emblem);
    void Yes();
    void No();

    Ref<GUIButton> yesButton, noButton;

    bool isLeave = false;

    REFLECT(LeavingTournamentPopup, yesButton, noButton)
};
