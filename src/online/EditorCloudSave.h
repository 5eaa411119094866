#pragma once

#include "core/CustomDebug.h"
#include "online/CloudSaveManager.h"

// Only logs the calls.
class EditorCloudSave final : public CloudSaveImplementation
{
public:
    void LoadFromCloud() override { CustomDebug::Log("[EditorCloudSave] LoadFromCloud"); }
    void SaveToCloud() override { CustomDebug::Log("[EditorCloudSave] SaveToCloud"); }
    void PerformLoadFromCloud() override { CustomDebug::Log("[EditorCloudSave] PerformLoadFromCloud"); }
    void PerformSaveToCloud() override { CustomDebug::Log("[EditorCloudSave] PerformSaveToCloud"); }
};
