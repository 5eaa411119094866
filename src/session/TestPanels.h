#pragma once

#include "engine/Component.h"

// Columns of buttons with which a developer tests external services while the game runs. The game itself never adds
// these components.

// Starts the advertising networks. The buttons for their ads are in NxDebugManager.
class TestAdNetworks : public Component
{
public:
    void OnAfterFrame() override;

private:
    REFLECT(TestAdNetworks)
};

// Sends test events to the attribution service.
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
