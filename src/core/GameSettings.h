#pragma once

#include "core/SingletonComponent.h"
#include "engine/Routine.h"

// Switches for developers, read once in each run of the program from build/assets/GameSettings.csv. A line is, for
// example, "needshowdebug,1".
class GameSettings : public SingletonComponent<GameSettings>
{
public:
    static constexpr std::string_view FILE_NAME = "GameSettings", IS_ALL_WEAPONS_UNLOCKED_KEY = "unlockWeapons",
                                      NEED_SKIP_INTRO_SCENE_KEY = "skipIntro", NEED_SHOW_DEBUG_KEY = "needshowdebug";

    static inline bool IsAllWeaponsUnlocked = false, NeedSkipIntroScene = false;
    static inline bool NeedShowDebug = false; // true: the debug interface can be opened

    static std::string SettingsTableName(); // the file's path

    void OnCreate() override;
    void ReadText(const std::string& text);
    // Reads lines with a key and a number, and sets the flag with that key: true if the number is above 0.
    static void ReadFlags(const std::string& text, const std::map<std::string_view, bool*>& flags);
    void TryToReadFileFromStreamingAssets();
    void CreateFileWithSettings(); // with everything off

private:
    Routine Load();

    static inline bool isInitialized = false;

    REFLECT_IN_SOURCE(GameSettings)
    REFLECT_METHODS(GameSettings, CreateFileWithSettings)
};
