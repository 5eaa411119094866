#include "meta_ui/SubscribePopup.h"

#include "engine/Table.h"
#include "online/SubscribeManager.h"
#include "progression/GiftManager.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIPopupManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::Subscribe, &SubscribePopup::MakeTemplate);
static const PopupSample ADDED(PopupType::Subscribe, "", [] {
    TableReader::ReadText(
        R"({"subscribeGiftCharacters": [{"subscribeCharacter": "Neko", "subscribeLinks": [{"type": "Instagram"}]}]})",
        Reflected(*GiftManager::Instance()), "the sample");
    SubscribeManager::Instance()->SetSubscribeCharacter(nullptr);
    GUIPopupManager::Instance()->ShowPopup(PopupType::Subscribe);
});

SceneObject* SubscribePopup::MakeTemplate()
{
    InterfaceParts ui("SubscribePopup");
    auto* popup = ui.Add<SubscribePopup>();
    InterfaceParts question = popup->AddFighter(ui, {.lowest = 481});
    question.Panel({563, 266, 344, 94}, "inset").Text({735, 321}, 22, "ui.popup.menu.subscribe.text", {.width = 304});
    popup->sendButton = question.Button(
        {563, 396, 344, 85}, {.text = "ui.button.follow", .colour = PartColour::Green, .icon = "ui/symbol-heart"});
    return ui.Object();
}

void SubscribePopup::OnEnable()
{
    FighterPopup::OnEnable();
    ListenWhileEnabled(sendButton->OnClick, &SubscribePopup::SendButton_OnClick);
    const GiftSubscribeCharacter& offer = SubscribeManager::Instance()->CurrentSubscribeCharacter();
    sendButton->SetIcon(SubscribeManager::Instance()->LinkOfToday().Picture());
    ShowFighter(ObjectsSpawner::Instance()->GetShopItemCharacter(offer.subscribeCharacter));
    fighter->ShowBehind(EffectType::GUIPopupInviteSecond);
}

void SubscribePopup::SendButton_OnClick()
{
    Hide();
    SubscribeManager::Instance()->GetSubscribe();
}
