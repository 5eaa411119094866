#pragma once

#include "core/SingletonComponent.h"

// Asks players to rate the game in its store. A desktop has no such store.
class RateMeManager : public SingletonComponent<RateMeManager>
{
public:
    bool IsRateMeAvalaible() const { return false; }
    void RateAppAction() {}

private:
    REFLECT(RateMeManager)
};
