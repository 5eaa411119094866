#include "online/CloudSaveJsonDTO.h"

#include "core/DateTime.h"
#include "core/Duration.h"
#include "core/Json.h"
#include "online/SerializedObject.h"
#include "progression/GiftManager.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "screens/TutorialManager.h"

#include <algorithm>

std::span<const CloudSaveJsonDTO::Counter> CloudSaveJsonDTO::Counters()
{
    using Save = CloudSaveJsonDTO;
    using Device = StatisticsManager;
    static constexpr Counter counters[] = {
        {&Save::coins, &Device::Coins, &Device::SetCoins},
        {&Save::gems, &Device::Gems, &Device::SetGems},
        {&Save::birdsKilled, &Device::BirdsKilled, &Device::SetBirdsKilled},
        {&Save::highScoreBirdsKilled, &Device::HighScoreBirdsKilled, &Device::SetHighScoreBirdsKilled},
        {&Save::fruitsSmashed, &Device::FruitsSmashed, &Device::SetFruitsSmashed},
        {&Save::highscoreFruitsSmashed, &Device::HighScoreFruitsSmashed, &Device::SetHighScoreFruitsSmashed},
        {&Save::winsCount, &Device::WinsCount, &Device::SetWinsCount},
        {&Save::losesCount, &Device::LosesCount, &Device::SetLosesCount},
        {&Save::matchesCountVsHuman, &Device::MatchesCountVSHuman, &Device::SetMatchesCountVSHuman},
        {&Save::matchesCount, &Device::MathesCount, &Device::SetMathesCount},
        {&Save::openedChestsCount, &Device::OpenedChestsCount, &Device::SetOpenedChestsCount},
        {&Save::freeChestsOpened, &Device::FreeChestsOpened, &Device::SetFreeChestsOpened},
        {&Save::tournamentEasyWin, &Device::TournamentEasyWin, &Device::SetTournamentEasyWin},
        {&Save::tournamentMediumWin, &Device::TournamentMediumWin, &Device::SetTournamentMediumWin},
        {&Save::tournamentHardWin, &Device::TournamentHardWin, &Device::SetTournamentHardWin},
        {&Save::giftsOpened, &Device::GiftsOpened, &Device::SetGiftsOpened},
    };
    return counters;
}

CloudSaveJsonDTO::CloudSaveJsonDTO()
{
    const StatisticsManager* statistics = StatisticsManager::Instance();
    for (const Counter& counter : Counters())
        this->*counter.saved = (statistics->*counter.get)();
    freeGemsReceived = statistics->FreeGemsReceived();
    totalDamageApplied = statistics->TotalDamageApplied();
    totalGameTime = Duration::ToText(statistics->TotalGameTime());
    unlockedGameTypes = static_cast<int32_t>(statistics->UnlockedGameTypes());
    lastCharacterKey = statistics->LastCharacterID();
    videosWatched = statistics->VideosWatched();
    for (const ShopItemCharacter* character : ShopManager::Instance()->UnlockedCharacters())
    {
        unlockedCharacters.push_back(character->ProductID());
        unlockedUpgrades.push_back(GetCharacterUpgradesData(*character));
    }

    const TutorialManager* lessons = TutorialManager::Instance();
    isVSCompTutorialFinished = lessons->IsVSCompTutorialFinished();
    isVSHumanTutorialFinished = lessons->IsVSHumanTutorialFinished();
    isAppleGameTutorialFinished = lessons->IsAppleGameTutorialFinished();
    for (const TutorialType lesson : lessons->UnlockedActivations())
        unlockedActivations.push_back(static_cast<int32_t>(lesson));
    lastDailyGift = DateTime{GiftManager::Instance()->DateLastGift()}.ToPacked();
    CustomDebug::Log("CloudSave::CloudSaveJsonDTO");
}

std::string CloudSaveJsonDTO::ToString() const { return JsonConvert::SerializeObject(*this); }
std::string CloudSaveJsonDTO::ToBytes() const { return SerializedObject::WriteText(ToString()); }

std::optional<CloudSaveJsonDTO> CloudSaveJsonDTO::FromBytes(std::string_view bytes)
{
    const auto object = SerializedObject::Read(bytes);
    const auto* text = object ? object->value.As<std::string>() : nullptr;
    return text ? JsonConvert::DeserializeObject<CloudSaveJsonDTO>(*text) : std::nullopt;
}

CloudSaveJsonDTO::CharacterUpgradesData CloudSaveJsonDTO::GetCharacterUpgradesData(const ShopItemCharacter& character)
{
    return {character.ProductID(), character.UpgradeLevel()};
}

int32_t CloudSaveJsonDTO::GetSavedUpgradeLevel(const ShopItemCharacter& character) const
{
    const auto saved =
        std::find_if(unlockedUpgrades.begin(), unlockedUpgrades.end(),
                     [&](const CharacterUpgradesData& upgrade) { return upgrade.productID == character.ProductID(); });
    return saved == unlockedUpgrades.end() ? 0 : saved->upgradeLevel;
}
