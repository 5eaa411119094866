#pragma once

#include "screens/NoticeScreen.h"

// Shown over a paused match, which a tap lets go on.
class PauseScreen : public NoticeScreen
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void OnDisable() override;

protected:
    Notice GetNotice() const override { return {"ui.game.pause", "blue"}; }
    void Dismiss() override;

private:
    float inGameCategoryVolume = 1; // of the match's sounds, which are silent meanwhile

    REFLECT(PauseScreen)
};
