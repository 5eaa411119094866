#pragma once

#include "core/SingletonComponent.h"
#include "engine/Routine.h"

// Reads only NeedShowDebug from the file of GameSettings. The game doesn't use this class.
class GameSettingsManager : public SingletonComponent<GameSettingsManager>
{
public:
    static inline bool NeedShowDebug = false;

    void OnCreate() override;
    void ReadText(const std::string& text);
    void TryToReadFileFromStreamingAssets();
    void CreateFileWithSettings(); // with only NeedShowDebug, set to off

private:
    Routine Load();

    static inline bool isInitialized = false;

    REFLECT_IN_SOURCE(GameSettingsManager)
    REFLECT_METHODS(GameSettingsManager, CreateFileWithSettings)
};
