#pragma once

#include "engine/Ref.h"

#include <utility>

class GameManager;

// Pauses the game while this object exists. The game goes on when the last hold has ended.
//
//     const PauseHold pause(GameManager::Instance()); // until this routine ends, however it ends
//
// As a field, a hold ends with its component. Captured by an Action, it ends after the Action has been called. A copy
// is another hold.
class [[nodiscard]] PauseHold
{
public:
    PauseHold() = default; // doesn't pause anything
    explicit PauseHold(GameManager* game);
    PauseHold(const PauseHold& other) : PauseHold(other.game) {}
    PauseHold(PauseHold&& other) noexcept { std::swap(game, other.game); }
    PauseHold& operator=(PauseHold other) noexcept;
    ~PauseHold();

    void End() { *this = PauseHold(); }

private:
    Ref<GameManager> game;
};
