#include "online/AndroidCloudSave.h"

#include "core/CustomPlayerPrefs.h"
#include "core/DateTime.h"
#include "core/Duration.h"
#include "core/TutorialType.h"
#include "online/CloudSaveJsonDTO.h"
#include "online/GameCenterManager.h"
#include "platform/OnlineService.h"
#include "progression/GiftManager.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "screens/TutorialManager.h"

#include <algorithm>
#include <cmath>

static const std::string slotPath = std::string("/saves/") + AndroidCloudSave::SlotName;

void AndroidCloudSave::PerformLoadFromCloud()
{
    GameCenterManager::Instance()->Service().Ask("GET", slotPath, {}, [](const OnlineService::Answer& answer) {
        if (!answer.isGood)
            return;
        const auto save = GameCenterManager::loadSave(answer.body);
        if (save && ApplySaveToGame(*save))
            CloudSaveManager::SaveLoadedCallback();
    });
}

// A failure needs no handling: the progress stays on this device, and the next save contains all of it.
void AndroidCloudSave::PerformSaveToCloud()
{
    GameCenterManager::Instance()->Service().AskWithBytes("PUT", slotPath, CloudSaveJsonDTO().ToBytes(), nullptr);
}

// ---- Merging ----

static void MergeLessons(const CloudSaveJsonDTO& save)
{
    TutorialManager* lessons = TutorialManager::Instance();
    if (save.isVSCompTutorialFinished)
        lessons->ForceTutorialDone();
    if (save.isVSHumanTutorialFinished)
        lessons->SetIsVSHumanTutorialFinished(true);
    if (save.isAppleGameTutorialFinished)
    {
        lessons->SetIsAppleGameTutorialInProgress(false); // ends the lesson if it is running
        lessons->SetIsAppleGameTutorialFinished(true);
    }
    for (const int32_t lesson : save.unlockedActivations)
        if (const auto type = static_cast<TutorialType>(lesson); !EnumName(type).empty())
            lessons->AddWeaponActivation(type);
}

static void MergeCharacters(const CloudSaveJsonDTO& save)
{
    for (ShopItemCharacter* character : ShopManager::Instance()->AvailableCharacters())
    {
        const auto& saved = save.unlockedCharacters;
        if (std::find(saved.begin(), saved.end(), character->ProductID()) == saved.end())
            continue;
        if (const int32_t level = save.GetSavedUpgradeLevel(*character); level > character->UpgradeLevel())
            character->SetUpgradeLevel(level);
        character->OpenCharacter(true, false, false);
    }
}

constexpr int32_t greatestCount = 1'000'000'000; // the sum of two still fits into 32 bits

static void MergeStatistics(const CloudSaveJsonDTO& save, int64_t gameTime)
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    for (const CloudSaveJsonDTO::Counter& counter : CloudSaveJsonDTO::Counters())
        if (const int32_t saved = std::min(save.*counter.saved, greatestCount); saved > (statistics->*counter.get)())
            (statistics->*counter.set)(saved);
    statistics->SetFreeGemsReceived(std::min(save.freeGemsReceived, greatestCount));
    statistics->SetTotalDamageApplied(std::max(statistics->TotalDamageApplied(), save.totalDamageApplied));
    statistics->SetTotalGameTime(std::max(statistics->TotalGameTime(), gameTime));
    statistics->SetUnlockedGameTypes(
        static_cast<GameType>(static_cast<int32_t>(statistics->UnlockedGameTypes()) | save.unlockedGameTypes));
    statistics->SetLastCharacterID(save.lastCharacterKey);
    // Not through SetVideosWatched, which would also give the player the reward for watching videos.
    if (const int32_t videos = std::min(save.videosWatched, greatestCount); videos > statistics->VideosWatched())
        CustomPlayerPrefs::SetInt("videos_watched", videos);
}

// The save is checked before anything changes. All changes are written to the disk together, so that a crash leaves
// either all of them or none.
bool AndroidCloudSave::ApplySaveToGame(const CloudSaveJsonDTO& save)
{
    constexpr int64_t longestLife = 36'500 * PlayerClock::day;
    const auto gameTime = Duration::FromText(save.totalGameTime);
    const auto lastGift = DateTime::FromPacked(save.lastDailyGift);
    if (!gameTime || *gameTime > longestLife || !lastGift || !std::isfinite(save.totalDamageApplied) ||
        save.freeGemsReceived < 0 || save.unlockedGameTypes < 0)
    {
        CustomDebug::LogWarning("[CloudSave] The save is damaged; the progress stays as it is");
        return false;
    }
    MergeStatistics(save, *gameTime);
    MergeLessons(save);
    // The clock of the device that saved this may have been ahead.
    const int64_t giftDate = std::min(lastGift->localTicks, PlayerClock::Now());
    if (giftDate > GiftManager::Instance()->DateLastGift())
        GiftManager::Instance()->SetDateLastGift(giftDate);
    MergeCharacters(save);
    CustomPlayerPrefs::SaveAfterFrame();
    return true;
}
