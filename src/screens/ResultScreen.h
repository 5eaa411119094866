#pragma once

#include "screens/NoticeScreen.h"

// Who has won, over the place of the duel. It ends with a tap or by itself, and the game goes back to the menu.
class ResultScreen : public NoticeScreen
{
public:
    static SceneObject* MakeTemplate();

    void Show(WhenDone onFinished, bool immediately, float delay,
              bool callInvokes) override; // finished once the player has seen it
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void OnFrame() override;

protected:
    Notice GetNotice() const override;
    void Dismiss() override;

private:
    float longestShow = 6; // template value, seconds

    float shownTime = 0;
    WhenDone whenSeen;

    REFLECT(ResultScreen, longestShow)
};
