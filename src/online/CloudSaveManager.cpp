#include "online/CloudSaveManager.h"

#include "online/AndroidCloudSave.h"

void CloudSaveManager::OnCreate()
{
    SingletonComponent::OnCreate();
    implementation = std::make_unique<AndroidCloudSave>();
}
