#include "duel/LevelsManager.h"

#include "core/CharacterNameType.h"
#include "duel/Level.h"
#include "duel/LevelsData.h"
#include "duel/LocationsManager.h"
#include "engine/Table.h"
#include "session/ObjectsSpawner.h"

REFLECT_FIELDS(LevelsManager, levelsData)

void LevelsManager::OnCreate()
{
    SingletonComponent::OnCreate();
    if (!levelsData)
        levelsData = Owner()->GetOrAdd<LevelsData>();
    levelsData->Init();
    LocationsManager::Instance()->Init();
}

::ObjectsSpawner* LevelsManager::ObjectsSpawner()
{
    if (!objectsSpawner)
    {
        objectsSpawner = SceneObject::Create("ObjectsSpawner", GetTransform())->Add<::ObjectsSpawner>();
        TableReader::ReadOwnRecord(Reflected(*objectsSpawner));
        objectsSpawner->Init();
    }
    return objectsSpawner;
}

Level* LevelsManager::CurrentLevel() const { return currentLevel; }

void LevelsManager::CreateLevel(GameType type, CameraController* camera)
{
    RemoveLevel(); // the previous match may still exist
    currentLevel = levelsData->CreateLevel(type);
    currentLevel->GetTransform()->SetParent(GetTransform());
    currentLevel->Init(ObjectsSpawner(), camera);
}

void LevelsManager::UpdateLevel(float deltaTime)
{
    if (currentLevel)
        currentLevel->UpdateLevel(deltaTime);
}

void LevelsManager::UpdateLevelLocation(float deltaTime)
{
    if (currentLevel)
        currentLevel->UpdateLevelLocation(deltaTime);
}

void LevelsManager::RemoveLevel()
{
    if (currentLevel)
    {
        currentLevel->RemoveLevel();
        currentLevel->Owner()->Destroy();
    }
    currentLevel = nullptr;
}
