#include "online/SubscribeManager.h"

#include "core/CustomPlayerPrefs.h"
#include "engine/Random.h"
#include "platform/JSWrapper.h"
#include "progression/PlayerClock.h"
#include "progression/ShopItemCharacter.h"
#include "progression/StatisticsManager.h"
#include "session/ObjectsSpawner.h"

#include <algorithm>
#include <chrono>

REFLECT_FIELDS(SubscribeManager)

static const std::string openedKey = "unlocked_subscribe_key"; // stores the fighter whose page was opened; 0: none

static size_t DayOfYear()
{
    using namespace std::chrono;
    constexpr int64_t daysBefore1970 = 719162;
    const sys_days today{days(PlayerClock::Now() / PlayerClock::day - daysBefore1970)};
    const sys_days newYear{year_month_day(today).year() / January / 1};
    return static_cast<size_t>((today - newYear).count()) + 1;
}

void SubscribeManager::SetSubscribeCharacter(ShopItemCharacter* character)
{
    const std::vector<GiftSubscribeCharacter>& offers = GiftManager::Instance()->SubscribeGiftCharacters();
    if (offers.empty())
        return;
    const auto found = std::find_if(offers.begin(), offers.end(), [character](const GiftSubscribeCharacter& offer) {
        return character && offer.subscribeCharacter == character->BaseNameType();
    });
    currentSubscribeCharacter = found != offers.end() ? *found : Random::Game.Pick(offers);
}

SubscribeLink SubscribeManager::LinkOfToday() const
{
    const std::vector<SubscribeLink>& links = currentSubscribeCharacter.subscribeLinks;
    return links.empty() ? SubscribeLink() : links[DayOfYear() % links.size()];
}

void SubscribeManager::GetSubscribe()
{
    const SubscribeLink link = LinkOfToday();
    if (link.id.empty())
        return;
    JSWrapper::inst()->OpenURL(link.id);
    CustomPlayerPrefs::SetInt(openedKey, static_cast<int32_t>(currentSubscribeCharacter.subscribeCharacter), true);
}

void SubscribeManager::OnApplicationFocus(bool hasFocus)
{
    const int32_t opened = CustomPlayerPrefs::GetInt(openedKey);
    if (!hasFocus || !opened)
        return;
    CustomPlayerPrefs::DeleteKey(openedKey);
    ShopItemCharacter* character =
        ObjectsSpawner::Instance()->GetShopItemCharacter(static_cast<CharacterNameType>(opened));
    if (character && !character->Availible())
        GiftManager::Instance()->OpenSpecialGiftCharacter(character);
}

void SubscribeManager::SubscribeForGem()
{
    const GiftSubscribeGems& gift = GiftManager::Instance()->GiftSubscribeGems();
    if (gift.link.empty())
        return;
    JSWrapper::inst()->OpenURL(gift.link);
    StatisticsManager* statistics = StatisticsManager::Instance();
    statistics->AddGems(gift.gemsCount);
    statistics->SetFreeGemsReceived(statistics->FreeGemsReceived() + 1);
    OnSubscribeForGems();
}
