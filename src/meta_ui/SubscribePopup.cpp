#include "meta_ui/SubscribePopup.h"

#include "duel/LevelsManager.h"
#include "online/SubscribeManager.h"
#include "render/FlatTextMesh.h"
#include "session/Managers.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIPopupManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate added(PopupType::Subscribe, &SubscribePopup::MakeTemplate);
static const PopupSample sample(PopupType::Subscribe, "", [] {
    SubscribeManager::Instance()->SetSubscribeCharacter(nullptr);
    GUIPopupManager::Instance()->ShowPopup(PopupType::Subscribe);
});

SceneObject* SubscribePopup::MakeTemplate()
{
    InterfaceParts ui("SubscribePopup");
    auto* popup = ui.Add<SubscribePopup>();
    InterfaceParts panel = popup->AddFighter(ui, {186, 115, 764, 452}, {391, 497});
    panel.Panel({563, 266, 344, 94}, "inset").Text({735, 310}, 22, "ui.popup.menu.subscribe.text", {.width = 320});
    popup->sendButton = panel.Button(
        {563, 396, 344, 85}, {.text = "ui.button.follow", .colour = PartColour::Green, .icon = "ui/symbol-heart"});
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

void SubscribePopup::OnEnable()
{
    FighterPopup::OnEnable();
    ListenWhileEnabled(sendButton->OnClick, &SubscribePopup::SendButton_OnClick);
    const GiftSubscribeCharacter& offer = SubscribeManager::Instance()->CurrentSubscribeCharacter();
    ShowFighter(
        Managers::Instance()->CachedLevelsManager()->ObjectsSpawner()->GetShopItemCharacter(offer.subscribeCharacter));
}

void SubscribePopup::SendButton_OnClick()
{
    Hide();
    SubscribeManager::Instance()->GetSubscribe();
}
