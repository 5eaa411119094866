#include "meta_ui/BuyCharacterPopup.h"

#include "meta_ui/GUIBalance.h"
#include "meta_ui/MiniBankPopup.h"
#include "platform/telemetry/GameKestrom.h"
#include "progression/ProposalManager.h"
#include "progression/ShopItemCharacter.h"
#include "progression/StatisticsManager.h"
#include "render/FlatTextMesh.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::BuyCharacter, &BuyCharacterPopup::MakeTemplate);

SceneObject* BuyCharacterPopup::MakeTemplate()
{
    InterfaceParts ui("BuyCharacterPopup");
    auto* popup = ui.Add<BuyCharacterPopup>();
    InterfaceParts panel = popup->AddFighter(ui, {});
    InterfaceParts question = panel.Panel({563, 252, 344, 63}, "inset");
    question.Text({735, 290}, 22, "ui.popup.buy.character.question", {.width = 304, .isPlain = true});
    popup->question = question.Object();
    popup->doneLabel =
        panel.Text({735, 400}, 52, "ui.popup.buy.character.done", {.width = 344, .color = Color::FromHex(0xffe27a)});
    popup->doneLabel->Owner()->SetActive(false);
    popup->coinsButton =
        panel.Button({563, 342, 344, 78}, {.text = "0", .colour = PartColour::Amber, .icon = "ui/coin"});
    popup->orLabel = panel.Text({735, 450}, 19, "ui.label.or", {.isPlain = true});
    popup->videoButton = panel.Button(
        {563, 466, 344, 75}, {.text = "ui.button.watch_video", .colour = PartColour::Amber, .icon = "ui/symbol-video"});
    return ui.Object();
}

void BuyCharacterPopup::OnEnable()
{
    FighterPopup::OnEnable();
    ListenWhileEnabled(coinsButton->OnClick, &BuyCharacterPopup::CoinsButton_OnClick);
    ListenWhileEnabled(videoButton->OnClick, &BuyCharacterPopup::VideoButton_OnClick);
    ListenWhileEnabled(MiniBankPopup::OnBankItemPurchsed, &BuyCharacterPopup::MiniBankPopup_OnBankItemPurchsed);

    ShowFighter(ProposalManager::Instance()->BuyCharacter());
    if (!item)
        return;
    ListenWhileEnabled(item->OnItemPurchased, &BuyCharacterPopup::ShopItem_OnItemPurchased);
    coinsButton->Owner()->SetActive(!item->IsPremium());
    orLabel->Owner()->SetActive(!item->IsPremium());
    coinsButton->ShowPrice(item->PriceCoinsString(), item->PriceCoins() <= StatisticsManager::Instance()->Coins());
}

void BuyCharacterPopup::CoinsButton_OnClick()
{
    if (!item || item->Bought())
        return;
    if (!item->BuyForCoins())
    {
        MiniBankPopup::Open(item->PriceCoins(), true);
        return;
    }
    GameKestrom* reports = GameKestrom::Instance();
    reports->TrackCurrencyFlow(KestromIds::CurrencyMovement::SPENT, KestromIds::Context::SOFT_PURCHASE,
                               KestromIds::CurrencyName::COINS, item->PriceCoins(),
                               KestromIds::Placement::POPUP_PACKAGE, -1);
    reports->TrackVirtualCurrencyPurchase(KestromIds::CurrencyName::COINS, item->PriceCoinsString(), item->ShopItemID(),
                                          KestromIds::ProductFamily::CHARACTER);
    GUIBalance::Spend(false, fighter);
    Keep();
}

void BuyCharacterPopup::MiniBankPopup_OnBankItemPurchsed(bool areGems)
{
    if (!areGems)
        CoinsButton_OnClick();
}

void BuyCharacterPopup::VideoButton_OnClick()
{
    if (item && !item->Bought())
        item->TryBuy();
}

void BuyCharacterPopup::ShopItem_OnItemPurchased(ShopItem*)
{
    item->OpenCharacter(true, true, true);
    Keep();
}

void BuyCharacterPopup::Keep()
{
    for (SceneObject* part : {question.Get(), coinsButton->Owner(), orLabel->Owner(), videoButton->Owner()})
        part->SetActive(false);
    doneLabel->Owner()->SetActive(true);
    Celebrate();
}

void BuyCharacterPopup::CloseButton_OnClick()
{
    if (!IsCelebrating())
        ProposalManager::Instance()->ResetBuyCharacter();
    FighterPopup::CloseButton_OnClick();
}
