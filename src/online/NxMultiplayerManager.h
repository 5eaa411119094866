#pragma once

#include "engine/Event.h"

// Two-player rooms of a game service. None can be opened yet.
struct NxMultiplayerManager
{
    static constexpr bool IsCurrentGameVersionNotTheLatest = false;
    static inline Event<> OnAllOpponentsFound, OnMatchmakerCancelled;

    static void LeaveRoom() {}
};
