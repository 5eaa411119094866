#pragma once

#include "engine/Ref.h"

#include <utility>

class Level;

// Holds the match's turn open while it lives: what the next turn must wait for, a flight, a fall, a scene.
//
//     PendingAction pending(level); // until this routine ends, however it ends
//
// As a field it ends with its component. The level gives up what outlasts its longest turn; ending such an action later
// changes nothing.
class [[nodiscard]] PendingAction
{
public:
    PendingAction() = default; // holds nothing
    explicit PendingAction(Level* level); // nor without a level
    PendingAction(PendingAction&& other) noexcept { *this = std::move(other); }
    PendingAction& operator=(PendingAction&& other) noexcept;
    ~PendingAction() { End(); }

    void End();
    explicit operator bool() const { return isHeld; } // also once the level has given it up

private:
    Ref<Level> level;
    int32_t cutTurns = 0; // of the level when it began
    bool isHeld = false;
};
