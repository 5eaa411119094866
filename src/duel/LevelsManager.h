#pragma once

#include "core/SingletonComponent.h"

enum class GameType : int32_t;
class CameraController;
class Level;
class LevelsData;
class ObjectsSpawner;

// Owns the running match, and the ObjectsSpawner from which matches and menus take their objects.
class LevelsManager : public SingletonComponent<LevelsManager>
{
public:
    void OnCreate() override;

    void CreateLevel(GameType type, CameraController* camera);
    void UpdateLevel(float deltaTime);         // in each fixed step
    void UpdateLevelLocation(float deltaTime); // in each frame
    void RemoveLevel();

    Level* CurrentLevel() const;
    ::ObjectsSpawner* ObjectsSpawner(); // created on first use, then the same for every match

    // Nothing uses these.
    int32_t IndexSelectedCharacter = 0;
    bool IsFirstCharacterDoubleChosen = false, IsSecondCharacterDoubleChosen = false, IsDoubleAvatarActive = false;

private:
    Ref<LevelsData> levelsData;
    Ref<Level> currentLevel;
    Ref<::ObjectsSpawner> objectsSpawner;

    REFLECT_IN_SOURCE(LevelsManager)
};
