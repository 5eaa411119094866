#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

#include <memory>

// Where progress is kept. The first two are offered after matches and sign-ins, the others are asked for.
class CloudSaveImplementation
{
public:
    virtual ~CloudSaveImplementation() = default;
    virtual void LoadFromCloud() = 0;
    virtual void SaveToCloud() = 0;
    virtual void PerformLoadFromCloud() = 0;
    virtual void PerformSaveToCloud() = 0;
};

// Keeps the player's progress with the game service.
class CloudSaveManager : public SingletonComponent<CloudSaveManager>
{
public:
    static inline Event<> OnSaveLoaded; // and merged into the progress here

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
