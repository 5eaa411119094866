#pragma once

#include "core/SingletonComponent.h"
#include "engine/Routine.h"

// The same file as GameSettings, for scenes that only want to know whether they may be debugged. Nothing uses it.
class GameSettingsManager : public SingletonComponent<GameSettingsManager>
{
public:
    static inline bool NeedShowDebug = false;

    void OnCreate() override;
    void ReadText(const std::string& text);
    void TryToReadFileFromStreamingAssets(); // at once
    void CreateFileWithSettings();           // with this switch alone, off

private:
    Routine Load();

    static inline bool isInitialized = false;

    REFLECT_IN_SOURCE(GameSettingsManager)
    REFLECT_METHODS(GameSettingsManager, CreateFileWithSettings)
};
