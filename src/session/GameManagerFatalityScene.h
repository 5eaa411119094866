#pragma once

#include "session/GameManager.h"

// The manager of a scene that shows nothing but finishing scenes. It does the same.
class GameManagerFatalityScene : public GameManager
{
    REFLECT(GameManagerFatalityScene)
};
