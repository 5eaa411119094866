#pragma once

#include "online/CloudSaveManager.h"

struct CloudSaveJsonDTO;

// One slot of the game service, read and written whole, and only when somebody asks for it. The service keeps the last
// save that it got.
class AndroidCloudSave final : public CloudSaveImplementation
{
public:
    static constexpr const char* SlotName = "TanglewickSaveSlotName";

    void LoadFromCloud() override {}
    void SaveToCloud() override {}
    void PerformLoadFromCloud() override;
    void PerformSaveToCloud() override;
    bool CanAccessCloud() const { return false; } // without being asked to

    // Adds to the progress here what the save has more of. False, and nothing changes, if the save isn't sound.
    static bool ApplySaveToGame(const CloudSaveJsonDTO& save);
};
