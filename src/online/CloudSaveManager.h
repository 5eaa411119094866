#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

// Keeps the player's progress with a game service. There is none yet.
class CloudSaveManager : public SingletonComponent<CloudSaveManager>
{
public:
    static inline Event<> OnSaveLoaded; // and merged into the progress here

    void SaveToCloud() {}
    void LoadFromCloud() {}
    void PerformSaveToCloud() {}
    void PerformLoadFromCloud() {}

private:
    REFLECT(CloudSaveManager)
};
