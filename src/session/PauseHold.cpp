#include "session/PauseHold.h"

#include "session/GameManager.h"

PauseHold::PauseHold(GameManager* game) : game(game)
{
    if (game)
        game->PauseHoldsChangeCount(+1);
}

PauseHold& PauseHold::operator=(PauseHold other) noexcept
{
    std::swap(game, other.game);
    return *this;
}

PauseHold::~PauseHold()
{
    if (game)
        game->PauseHoldsChangeCount(-1);
}
