#pragma once

#include "platform/publisher/NewsfeedManager.h"

// The news board as this game has it.
class TanglewickNewsfeed : public NewsfeedManager
{
public:
    static TanglewickNewsfeed* Instance() { return instance; } // none before the game manager has started

    void OnCreate() override { instance = this; }

    bool AreThereShowableUrgents() const { return GetUnreadUrgentMessagesCount() > 0 && CanShowUrgentBoard(); }

private:
    static inline Ref<TanglewickNewsfeed> instance;

    REFLECT(TanglewickNewsfeed)
};
