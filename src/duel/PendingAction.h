#pragma once

#include "engine/Ref.h"

#include <utility>

class Level;

// Delays the match's next turn until something has ended, such as a flight, a fall or a finishing scene.
//
//     PendingAction pending(level); // until this routine ends, however it ends
//
// As a field, it ends with the component that holds it. If a turn takes too long, the level stops waiting.
class [[nodiscard]] PendingAction
{
public:
    PendingAction() = default; // delays nothing
    explicit PendingAction(Level* level); // delays nothing if the level is null
    PendingAction(PendingAction&& other) noexcept { *this = std::move(other); }
    PendingAction& operator=(PendingAction&& other) noexcept;
    ~PendingAction() { End(); }

    void End();
    explicit operator bool() const { return isHeld; } // still true after the level has stopped waiting

private:
    Ref<Level> level;
    int32_t cutTurns = 0; // the level's CutTurns() when this action began
    bool isHeld = false;
};
