#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"
#include "session/PauseHold.h"

// Somebody waits for an advertisement, perhaps with the game still and silent under it. He hears once how it went:
// silence for 20 s, or the next one who asks, ends his wait with no.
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
