#pragma once

#include "core/SingletonComponent.h"

// Chests, keys and what is in them. There are none yet.
class RouletteManager : public SingletonComponent<RouletteManager>
{
    REFLECT(RouletteManager)
};
