#include "online/SavedProgressData.h"

#include "core/CustomPlayerPrefs.h"
#include "core/Json.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"

#include <algorithm>

struct StoredCounter
{
    int32_t SavedProgressData::* saved;
    int32_t (StatisticsManager::*get)() const;
    void (StatisticsManager::*set)(int32_t);
    bool tellsWhoIsFurther = true;
};

using Save = SavedProgressData;
using Device = StatisticsManager;
constexpr StoredCounter counters[] = {
    {&Save::winsCount, &Device::WinsCount, &Device::SetWinsCount},
    {&Save::losesCount, &Device::LosesCount, &Device::SetLosesCount, false},
    {&Save::matchesCountVSHuman, &Device::MatchesCountVSHuman, &Device::SetMatchesCountVSHuman},
    {&Save::matchesCountMultiplayer, &Device::MatchesCountMultiplayer, &Device::SetMatchesCountMultiplayer, false},
    {&Save::matchesWinsMultiplayer, &Device::MatchesWinsMultiplayer, &Device::SetMatchesWinsMultiplayer, false},
    {&Save::tournamentEasyWinsCount, &Device::TournamentEasyWin, &Device::SetTournamentEasyWin},
    {&Save::tournamentMediumWinsCount, &Device::TournamentMediumWin, &Device::SetTournamentMediumWin},
    {&Save::tournamentHardWinsCount, &Device::TournamentHardWin, &Device::SetTournamentHardWin},
    {&Save::matchesCount, &Device::MathesCount, &Device::SetMathesCount},
};

SavedProgressData SavedProgressData::OfThisDevice()
{
    SavedProgressData save;
    const StatisticsManager* statistics = StatisticsManager::Instance();
    ShopManager* shop = ShopManager::Instance();
    std::vector<ShopItemCharacter*> characters = shop->BoughtCharacters();
    save.boughtCharactersID.emplace();
    for (const ShopItemCharacter* character : characters)
        save.boughtCharactersID->push_back(character->ShopItemID());
    const std::vector<ShopItemCharacter*> everybodys = shop->DefaultCharacters();
    characters.insert(characters.end(), everybodys.begin(), everybodys.end());
    for (const ShopItemCharacter* character : characters)
        if (character->UpgradeLevel() > 0)
            save.upgradedCharactersData.push_back({character->ShopItemID(), character->UpgradeLevel()});

    save.coinsProgress = statistics->Coins();
    save.gemsProgress = statistics->Gems();
    save.freeGemsReceived = statistics->FreeGemsReceived();
    for (const StoredCounter& counter : counters)
        save.*counter.saved = (statistics->*counter.get)();
    return save;
}

std::string SavedProgressData::ToText() const { return JsonConvert::SerializeObject(*this); }

std::optional<SavedProgressData> SavedProgressData::FromText(std::string_view text)
{
    auto save = JsonConvert::DeserializeObject<SavedProgressData>(text);
    constexpr int32_t greatestCount = 1'000'000'000; // the sum of two counts still fits into int32_t
    const bool isSound = save && save->boughtCharactersID && save->coinsProgress >= 0 && save->gemsProgress >= 0 &&
                         std::all_of(std::begin(counters), std::end(counters), [&save](const StoredCounter& counter) {
                             return (*save).*counter.saved >= 0 && (*save).*counter.saved <= greatestCount;
                         });
    return isSound ? save : std::nullopt;
}

// ---- Restoring ----

// Money is set last, so that rewards from the steps before aren't added to the saved balance.
void SavedProgressData::Restore() const
{
    RestoreCounters();
    RestoreCharacters();
    StatisticsManager* statistics = StatisticsManager::Instance();
    statistics->AddCoins(coinsProgress - statistics->Coins(), false);
    statistics->AddGems(gemsProgress - statistics->Gems());
    statistics->SetFreeGemsReceived(std::max(freeGemsReceived, statistics->FreeGemsReceived()));
    CustomPlayerPrefs::SaveAfterFrame();
}

void SavedProgressData::RestoreCounters() const
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    const bool isBehind = std::any_of(std::begin(counters), std::end(counters), [&](const StoredCounter& counter) {
        return counter.tellsWhoIsFurther && this->*counter.saved < (statistics->*counter.get)();
    });
    if (isBehind)
        return;
    for (const StoredCounter& counter : counters)
        (statistics->*counter.set)(this->*counter.saved);
}

void SavedProgressData::RestoreCharacters() const
{
    const auto& owned = *boughtCharactersID;
    for (ShopItemCharacter* character : ShopManager::Instance()->AvailableCharacters())
    {
        const std::string& id = character->ShopItemID();
        const bool isSaved = std::find(owned.begin(), owned.end(), id) != owned.end();
        if (isSaved && !character->Bought())
            character->OpenCharacter(false, false, true);
        else if (!isSaved && character->Bought())
            CustomPlayerPrefs::SetBool(character->ProductID(), false);

        const auto upgrade = std::find_if(upgradedCharactersData.begin(), upgradedCharactersData.end(),
                                          [&id](const auto& saved) { return saved.characterID == id; });
        if (upgrade == upgradedCharactersData.end() || !(isSaved || character->DefaultCharacter()))
            character->ClearCharacterLevel();
        else if (upgrade->upgradeLevel > character->UpgradeLevel())
            character->SetUpgradeLevel(upgrade->upgradeLevel);
    }
}
