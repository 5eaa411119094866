#include "core/GameSettingsManager.h"

#include "core/CSVReader.h"
#include "core/GameSettings.h"
#include "core/PathUtils.h"
#include "engine/Files.h"

#include <filesystem>

REFLECT_FIELDS(GameSettingsManager)

void GameSettingsManager::OnCreate()
{
    SingletonComponent::OnCreate();
    if (!std::exchange(isInitialized, true))
        Load();
}

Routine GameSettingsManager::Load()
{
    CustomDebug::Log("====>TryToLoadFileFromStreamingAssets2: " +
                     PathUtils::AppendWWWFilePrefix(GameSettings::SettingsTableName()));
    co_await NextFrame();
    TryToReadFileFromStreamingAssets();
}

void GameSettingsManager::TryToReadFileFromStreamingAssets()
{
    if (const auto text = Files::ReadText(GameSettings::SettingsTableName()))
        ReadText(*text);
}

void GameSettingsManager::ReadText(const std::string& text)
{
    GameSettings::ReadFlags(text, {{GameSettings::NEED_SHOW_DEBUG_KEY, &NeedShowDebug}});
}

void GameSettingsManager::CreateFileWithSettings()
{
    const std::string path = GameSettings::SettingsTableName();
    std::filesystem::create_directories(PathUtils::GetDataRoot());
    CSVReader::SaveCSV({{std::string(GameSettings::NEED_SHOW_DEBUG_KEY), "0"}}, path);
    CustomDebug::Log("File created at path " + path);
}
