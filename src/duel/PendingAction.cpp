#include "duel/PendingAction.h"

#include "duel/Level.h"

PendingAction::PendingAction(Level* newLevel)
    : level(newLevel), cutTurns(newLevel ? newLevel->CutTurns() : 0), isHeld(newLevel)
{
    if (level)
        level->TurnActionsChangeCount(+1);
}

PendingAction& PendingAction::operator=(PendingAction&& other) noexcept
{
    if (this == &other)
        return *this;
    End();
    level = std::exchange(other.level, nullptr);
    cutTurns = other.cutTurns;
    isHeld = std::exchange(other.isHeld, false);
    return *this;
}

void PendingAction::End()
{
    if (!std::exchange(isHeld, false))
        return;
    if (level && level->CutTurns() == cutTurns)
        level->TurnActionsChangeCount(-1);
}
