/*
 * Holds one callback and one timer routine, and the running timer is what marks a wait as on.
 * Begin() replaces both, while End() stops the timer, lets the game go on and reports the result.
 */
#include "platform/mediation/AdWait.h"

#include "session/GameManager.h"
#include "sound/AudioManager.h"

void AdWait::Begin(Game game, Action<bool> next)
{
    Action<bool> earlier = std::exchange(whenOver, std::move(next));
    silence.Stop();
    silence = EndInTheEnd();
    if (game == Game::StandsStill)
        HoldGame();
    else
        LetGo();
    earlier(false);
}

void AdWait::End(bool isDone)
{
    silence.Stop();
    LetGo();
    // The callback is taken out before it is called, so it can begin a new wait itself.
    std::exchange(whenOver, nullptr)(isDone);
}

void AdWait::HoldGame()
{
    pause = PauseHold(GameManager::Instance());
    AudioManager* sounds = AudioManager::Instance();
    if (sounds->IsMuteSounds())
        return;
    // Remembered so that LetGo() unmutes just what was muted here and leaves the player's own
    // muting alone.
    hasMuted = true;
    sounds->MuteSounds();
}

void AdWait::LetGo()
{
    pause.End();
    if (AudioManager* sounds = AudioManager::InstanceIfExist(); sounds && std::exchange(hasMuted, false))
        sounds->UnMuteSounds();
}

Routine AdWait::EndInTheEnd()
{
    constexpr float longestSilence = 20; // seconds
    co_await UnscaledSeconds(longestSilence);
    silence = {}; // so that End() doesn't stop this routine, which ends by itself
    End(false);
}
