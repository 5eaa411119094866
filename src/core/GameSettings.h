#pragma once

#include "core/SingletonComponent.h"
#include "engine/Routine.h"

// What a developer switches on for a build by a small file beside it, GameSettings.csv: a line "needshowdebug,1", say.
// It is read once in each run of the program.
class GameSettings : public SingletonComponent<GameSettings>
{
public:
    static constexpr std::string_view FILE_NAME = "GameSettings", IS_ALL_WEAPONS_UNLOCKED_KEY = "unlockWeapons",
                                      NEED_SKIP_INTRO_SCENE_KEY = "skipIntro", NEED_SHOW_DEBUG_KEY = "needshowdebug";

    static inline bool IsAllWeaponsUnlocked = false, NeedSkipIntroScene = false;
    static inline bool NeedShowDebug = false; // the debug interface exists only then

    static std::string SettingsTableName(); // the file's path

    void OnCreate() override;
    void ReadText(const std::string& text);
    // Its lines of keys and numbers, each for the flag of that name, if there is one.
    static void ReadFlags(const std::string& text, const std::map<std::string_view, bool*>& flags);
    void TryToReadFileFromStreamingAssets(); // at once
    void CreateFileWithSettings();           // with everything off

private:
    Routine Load();

    static inline bool isInitialized = false;

    REFLECT_IN_SOURCE(GameSettings)
    REFLECT_METHODS(GameSettings, CreateFileWithSettings)
};
