#pragma once

#include "core/SingletonComponent.h"

enum class GameType : int32_t;
class CameraController;
class Level;
class LevelsData;
class ObjectsSpawner;

// Owns the running match and the catalogue of what matches and menus are made of.
class LevelsManager : public SingletonComponent<LevelsManager>
{
public:
    void OnCreate() override;

    void CreateLevel(GameType type, CameraController* camera);
    void UpdateLevel(float deltaTime);         // the fixed step
    void UpdateLevelLocation(float deltaTime); // after each frame
    void RemoveLevel();

    Level* CurrentLevel() const;
    ::ObjectsSpawner* ObjectsSpawner(); // made on first use, then the same for every match

    // The menus' choices of a second look
    int32_t IndexSelectedCharacter = 0;
    bool IsFirstCharacterDoubleChosen = false, IsSecondCharacterDoubleChosen = false, IsDoubleAvatarActive = false;

private:
    Ref<LevelsData> levelsData;
    Ref<Level> currentLevel;
    Ref<::ObjectsSpawner> objectsSpawner;

    REFLECT_IN_SOURCE(LevelsManager)
};
