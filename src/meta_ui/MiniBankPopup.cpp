#include "meta_ui/MiniBankPopup.h"

#include "meta_ui/GUIShopSlot.h"
#include "progression/ShopItemGems.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIRibbon.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

static const PopupTemplate ADDED(PopupType::MiniBank, &MiniBankPopup::MakeTemplate);
static const PopupSample coins(PopupType::MiniBank, "coins", [] { MiniBankPopup::Open(2500, true); });
static const PopupSample gems(PopupType::MiniBank, "gems", [] { MiniBankPopup::Open(15, false); });

SceneObject* MiniBankPopup::MakeTemplate()
{
    InterfaceParts ui("MiniBankPopup");
    auto* popup = ui.Add<MiniBankPopup>();
    InterfaceParts panel = ui.PopupPanel({316, 90, 504, 512}, "ui.popup.bank.coins.header", PartColour::Violet);
    popup->title = panel.Object()->GetInChildren<GUIRibbon>(true);
    popup->slot = GUIShopSlot::AddTo(panel, {394, 153, 347, 417});
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

void MiniBankPopup::Open(int32_t requiredAmount, bool isCoinsPopup)
{
    if (auto* bank = GUIPopupManager::Instance()->Show<MiniBankPopup>(PopupType::MiniBank, true))
        bank->InitPopup(requiredAmount, isCoinsPopup);
}

void MiniBankPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(GUIShopSlot::OnBankItemPurchased, &MiniBankPopup::GUIShopSlot_OnBankItemPurchased);
}

void MiniBankPopup::InitPopup(int32_t requiredAmount, bool isCoinsPopup)
{
    necessaryAmount = requiredAmount;
    areCoinsNeeded = isCoinsPopup;
    title->label->SetText(isCoinsPopup ? "ui.popup.bank.coins.header" : "ui.popup.bank.gems.header");

    const auto& items = ShopManager::Instance()->BankItems();
    const auto found = std::find_if(items.begin(), items.end(), [isCoinsPopup](ShopItemGems* item) {
        return (item->As<ShopItemCoins>() != nullptr) == isCoinsPopup;
    });
    if (found == items.end())
        Hide();
    else
        slot->Init(*found);
}

void MiniBankPopup::GUIShopSlot_OnBankItemPurchased()
{
    const StatisticsManager* statistics = StatisticsManager::Instance();
    if ((areCoinsNeeded ? statistics->Coins() : statistics->Gems()) < necessaryAmount)
        return;
    Hide();
    OnBankItemPurchsed(!areCoinsNeeded);
}
