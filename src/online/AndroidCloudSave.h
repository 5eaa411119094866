#pragma once

#include "online/CloudSaveManager.h"

struct CloudSaveJsonDTO;

// Stores the player's progress in one slot of the game service. Only the Perform functions have an effect: nothing is
// loaded or saved automatically.
class AndroidCloudSave final : public CloudSaveImplementation
{
public:
    static constexpr const char* SlotName = "TanglewickSaveSlotName";

    void LoadFromCloud() override {}
    void SaveToCloud() override {}
    void PerformLoadFromCloud() override;
    void PerformSaveToCloud() override;
    bool CanAccessCloud() const { return false; } // no automatic access

    // Merges the save into this device's progress. Returns false and changes nothing if the save is damaged.
    static bool ApplySaveToGame(const CloudSaveJsonDTO& save);
};
