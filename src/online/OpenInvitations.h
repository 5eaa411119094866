#pragma once

#include "engine/Component.h"

#include <limits>
#include <string>

// Invitations to play online with anybody. To a phone its game service brings them from outside the game; here the
// start stands for that: whoever asks for it there has accepted the first one. The next ones wait in the menu, after
// each match, and when a search has come to nothing.
class OpenInvitations : public Component
{
public:
    static void Begin(const std::string& address); // of the service; before the game is launched

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void Invite();

    static constexpr double never = std::numeric_limits<double>::max();

    bool isFirst = true;
    double nextTry = never; // unscaled seconds: when to ask a service again that couldn't be reached

    REFLECT(OpenInvitations)
};
