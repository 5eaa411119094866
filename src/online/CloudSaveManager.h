#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

#include <memory>

// A place where the progress can be saved. The game calls LoadFromCloud and SaveToCloud automatically, for example
// after a sign-in. The Perform functions are only called on an explicit request.
class CloudSaveImplementation
{
public:
    virtual ~CloudSaveImplementation() = default;
    virtual void LoadFromCloud() = 0;
    virtual void SaveToCloud() = 0;
    virtual void PerformLoadFromCloud() = 0;
    virtual void PerformSaveToCloud() = 0;
};

// Saves the player's progress to the game service and loads it from there.
class CloudSaveManager : public SingletonComponent<CloudSaveManager>
{
public:
    static inline Event<> OnSaveLoaded; // sent after a save was merged into this device's progress

    void OnCreate() override;

    void LoadFromCloud() { implementation->LoadFromCloud(); }
    void SaveToCloud() { implementation->SaveToCloud(); }
    void PerformLoadFromCloud() { implementation->PerformLoadFromCloud(); }
    void PerformSaveToCloud() { implementation->PerformSaveToCloud(); }
    static void SaveLoadedCallback() { OnSaveLoaded(); }

private:
    std::unique_ptr<CloudSaveImplementation> implementation;

    REFLECT(CloudSaveManager)
};
