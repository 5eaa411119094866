#pragma once

#include "session/GameManager.h"

// Unused: a GameManager for watching finishing scenes only.
class GameManagerFatalityScene : public GameManager
{
    REFLECT(GameManagerFatalityScene)
};
