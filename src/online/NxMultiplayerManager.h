#pragma once

#include "engine/Event.h"

#include <string>

// Two-player rooms of a game service. None can be opened yet.
struct NxMultiplayerManager
{
    static constexpr bool IsCurrentGameVersionNotTheLatest = false;
    static inline Event<> OnAllOpponentsFound, OnMatchmakerCancelled;

    static void LeaveRoom() {}
    static void PlayerAcceptedInvitation(const std::string& /*id*/) {}
    static void DeclineInvitation(const std::string& /*id*/) {}
};
