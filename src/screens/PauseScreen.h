#pragma once

#include "screens/NoticeScreen.h"

// Shown over a paused match, which a tap lets go on.
class PauseScreen : public NoticeScreen
{
public:
    static SceneObject* MakeTemplate();

protected:
    Notice GetNotice() const override { return {"ui.game.pause", "blue"}; }
    void Dismiss() override;

private:
    REFLECT(PauseScreen)
};
