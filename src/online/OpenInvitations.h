#pragma once

#include "engine/Component.h"

#include <limits>
#include <string>

// Invites the player to duels against anybody who searches online. Starting the game with --online creates this object
// and accepts its first invitation. Further ones appear in the menu.
class OpenInvitations : public Component
{
public:
    static void Begin(const std::string& address); // address of the service; called before the game starts

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void Invite();

    static constexpr double never = std::numeric_limits<double>::max();

    bool isFirst = true;
    double nextTry = never; // unscaled time of the next attempt, if the service couldn't be reached

    REFLECT(OpenInvitations)
};
