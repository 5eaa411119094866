#include "progression/ShopItemCharacter.h"

#include "core/CharacterNameType.h"
#include "core/CustomPlayerPrefs.h"
#include "core/LowerCase.h"
#include "online/ICloudManager.h"
#include "platform/RemoteManager.h"
#include "progression/MicroachievementsManager.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "screens/MenuScreenScrollView.h"
#include "screens/TutorialManager.h"

#include <algorithm>
#include <cctype>

void ShopItemCharacter::NameTexts()
{
    for (ShopItemCharacterInfo& info : infos)
    {
        const std::string name = LowerCase(std::string(EnumName(info.characterNameType)));
        info.localizedName = "fighter." + name + ".name";
        info.localizedDescription = "fighter." + name + ".description";
        info.localizedWeaponDescription = "fighter." + name + ".weapon";
    }
}

CharacterNameType ShopItemCharacter::CurrentNameType() const
{
    const UpgradeInfo upgrade = CharacterUpgradeInfo();
    return upgrade.upgradeLevel > 0 ? upgrade.characterNameType : BaseNameType();
}

std::string ShopItemCharacter::GetCharacterID() const
{
    const std::string id = shopItemID.substr(shopItemID.rfind('.') + 1); // the whole ID if it has no dot
    const int32_t level = UpgradeLevel();
    return level > 0 ? id + "_upgrade_" + std::to_string(level) : id;
}

// ---- Obtaining the character ----

bool ShopItemCharacter::CanBuyInShop() const
{
    return !isDailySpecialGift && !isVideoSpecialGift && !isMultiplayerWinsGift && !isLegendaryTournamentReward &&
           !isInviteReward && !isUnavailableInShop && !lockedByAdsInfo.isLockedByAds;
}

bool ShopItemCharacter::BuyForCoins()
{
    if (Bought() || defaultCharacter || isPremium || !CanBuyInShop() ||
        StatisticsManager::Instance()->Coins() < priceCoins)
        return false;
    StatisticsManager::Instance()->DecreaseCoins(priceCoins);
    OpenCharacter(true, true, true);
    TutorialManager::Instance()->SetWasCharacterBoughtOnCoins(true);
    return true;
}

void ShopItemCharacter::PurchaseComplete()
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    statistics->SetCharactersBoughtOnBucks(statistics->CharactersBoughtOnBucks() + 1);
    ShopItem::PurchaseComplete();
}

void ShopItemCharacter::OpenCharacter(bool isPurchasedCharacter, bool isSavingCharacter, bool bulkOpen)
{
    OpenShopItem(false);
    if (isSavingCharacter)
        ICloudManager::Instance()->SaveProgressToICloud();
    if (!bulkOpen)
        return;

    ShopItemCharacter* restored = isPurchasedCharacter ? nullptr : this; // its achievements were paid before
    MicroachievementsManager::Instance()->CheckPackAchievementsReaching(restored);
    MicroachievementsManager::Instance()->CheckLevelAchievementReaching(
        MicroachievementType::Unite, static_cast<int32_t>(ShopManager::Instance()->BoughtCharacters().size()),
        restored);
    // The tutorial's hand in the menu may have pointed to this character, and must now point to another or disappear.
    TutorialManager::Instance()->LoadBuyCharacterOnCoinsTutorial(MenuScreenScrollView::InMenu());
}

void ShopItemCharacter::AsCoins(int32_t coins)
{
    priceCoins = coins;
    isPremium = false;
    isWithoutRoulette = false;
}

VideoChain ShopItemCharacter::Videos() const
{
    return {{"character_ads_count" + shopItemID, "character_ads_count_by_day" + shopItemID,
             "character_timer_started" + shopItemID},
            lockedByAdsInfo.adsChainLenght,
            lockedByAdsInfo.waitingTime};
}

bool ShopItemCharacter::IsTimeEnded() const { return CustomPlayerPrefs::GetInt("locked_character" + shopItemID) != 0; }

void ShopItemCharacter::SetIsTimeEnded(bool value)
{
    if (value)
        CustomPlayerPrefs::SetInt("locked_character" + shopItemID, 1);
}

// ---- Upgrades ----

static std::string LevelKey(const ShopItem& item) { return "character_upgrade_level" + item.ShopItemID(); }

int32_t ShopItemCharacter::UpgradeLevel() const { return CustomPlayerPrefs::GetInt(LevelKey(*this)); }

void ShopItemCharacter::SetUpgradeLevel(int32_t level)
{
    if (level == 0 || GetUpgradeInfo(level).upgradeLevel != 0)
        CustomPlayerPrefs::SetInt(LevelKey(*this), level);
}

void ShopItemCharacter::ClearCharacterLevel() { CustomPlayerPrefs::SetInt(LevelKey(*this), 0); }

UpgradeInfo ShopItemCharacter::GetUpgradeInfo(int32_t level) const
{
    const auto found = std::find_if(upgradeInfo.begin(), upgradeInfo.end(),
                                    [level](const UpgradeInfo& info) { return info.upgradeLevel == level; });
    if (found == upgradeInfo.end())
        return {};
    UpgradeInfo info = *found;
    const int32_t price =
        RemoteManager::Instance()->GetRemoteValueForKey(shopItemID + "_" + std::to_string(level), info.priceGems);
    if (price >= 0)
        info.priceGems = price;
    return info;
}

bool ShopItemCharacter::BuyUpgrade()
{
    const UpgradeInfo next = NextLevelCharacterUpgradeInfo();
    if (next.upgradeLevel == 0 || !StatisticsManager::Instance()->SpendGems(next.priceGems))
        return false;
    SetUpgradeLevel(next.upgradeLevel);
    TutorialManager::Instance()->SetWasCharacterUpgradedOnGems(true);
    return true;
}
