#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"
#include "session/PauseHold.h"

// Waits for the end of an ad, or of its loading, and can pause and mute the game meanwhile. The callback of Begin() is
// called once: with the result that End() is given, or with false after 20 s or when Begin() is called again.
class AdWait : public Component
{
public:
    enum class Game
    {
        GoesOn,
        StandsStill
    };

    void Begin(Game game, Action<bool> next);
    void End(bool isDone);
    bool IsOn() const { return silence.IsRunning(); }

    void OnDestroy() override { LetGo(); }

private:
    void HoldGame();
    void LetGo();
    Routine EndInTheEnd();

    Action<bool> whenOver;
    Routine silence;
    PauseHold pause;
    bool hasMuted = false;

    REFLECT(AdWait)
};
