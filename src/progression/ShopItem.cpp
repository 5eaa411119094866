#include "progression/ShopItem.h"

#include "core/CustomPlayerPrefs.h"
#include "online/CloudSaveManager.h"
#include "platform/AdvertisingManager.h"
#include "platform/publisher/CorvaneUtils.h"
#include "screens/TutorialManager.h"
#include "sound/AudioManager.h"
#include "ui/GUIScreenManager.h"

std::string ShopItem::ProductID() const { return "overarm." + shopItemID; }

bool ShopItem::Bought() const { return CustomPlayerPrefs::GetBool(ProductID()); }

bool ShopItem::TryBuy()
{
    if (!CorvaneUtils::IsOnlineOrSaysSo())
        return false;
    if (std::exchange(isBeingObtained, true))
        return true; // tapped again during the video
    AdvertisingManager::Instance()->ShowVideo([self = Ref(this)](bool isEarned) {
        if (!self)
            return;
        self->isBeingObtained = false;
        if (isEarned)
            self->PurchaseComplete();
        (isEarned ? self->OnItemPurchased : self->OnItemPurchaseFailed)(self);
    });
    return true;
}

void ShopItem::PurchaseComplete()
{
    if (!Bought())
        OpenShopItem(false);
}

void ShopItem::OpenShopItem(bool isPlayHappySound)
{
    if (!IsConsumable())
        CustomPlayerPrefs::SetBool(ProductID(), true);
    CustomPlayerPrefs::SaveAfterFrame();
    if (GUIScreenManager::Instance()->ActiveScreen() == GUIScreenType::Shop)
        CloudSaveManager::Instance()->SaveToCloud();
    if (isPlayHappySound)
        AudioManager::PlayAudioWithKey("roulette_win");
    TutorialManager::Instance()->RefreshTutorial();
}
