#include "progression/ShopItem.h"

#include "core/CustomPlayerPrefs.h"
#include "sound/AudioManager.h"

std::string ShopItem::ProductID() const { return "overarm." + shopItemID; }

bool ShopItem::Bought() const { return CustomPlayerPrefs::GetBool(ProductID()); }

bool ShopItem::TryBuy() { return false; }

void ShopItem::PurchaseComplete()
{
    if (!Bought())
        OpenShopItem(false);
}

void ShopItem::OpenShopItem(bool isPlayHappySound)
{
    if (!IsConsumable())
        CustomPlayerPrefs::SetBool(ProductID(), true, true);
    if (isPlayHappySound)
        AudioManager::PlayAudioWithKey("roulette_win");
}
