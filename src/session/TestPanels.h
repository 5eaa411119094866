#pragma once

#include "engine/Component.h"

// Columns of buttons with which a developer tries the services around the running game. The game never adds one.

// Starts the advertising networks. The overlay's buttons then ask each for its advertisements: NxDebugManager.
class TestAdNetworks : public Component
{
public:
    void OnAfterFrame() override;

private:
    REFLECT(TestAdNetworks)
};

// Tells the attribution service of milestones that nobody has reached. The first one starts it, if the game hasn't.
class TestAttribution : public Component
{
public:
    void OnAfterFrame() override;

private:
    REFLECT(TestAttribution)
};

// Opens the publisher's screens.
class TestPublisherScreens : public Component
{
public:
    void OnAfterFrame() override;

private:
    REFLECT(TestPublisherScreens)
};
