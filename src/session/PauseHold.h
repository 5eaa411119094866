#pragma once

#include "engine/Ref.h"

#include <utility>

class GameManager;

// Holds the whole game still while it lives: scaled time stands until the last hold is gone, whoever began first.
//
//     const PauseHold pause(GameManager::Instance()); // until this routine ends, however it ends
//
// As a field it ends with its component, captured by an Action it ends once that has been called. A copy holds, too.
class [[nodiscard]] PauseHold
{
public:
    PauseHold() = default; // holds nothing
    explicit PauseHold(GameManager* game);
    PauseHold(const PauseHold& other) : PauseHold(other.game) {}
    PauseHold(PauseHold&& other) noexcept { std::swap(game, other.game); }
    PauseHold& operator=(PauseHold other) noexcept;
    ~PauseHold();

    void End() { *this = PauseHold(); }

private:
    Ref<GameManager> game;
};
