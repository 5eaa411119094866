#include "online/MultiplayerBuildVersionPopup.h"

#include "platform/publisher/RateMeManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::MultiplayerBuildVersion, &MultiplayerBuildVersionPopup::MakeTemplate);

SceneObject* MultiplayerBuildVersionPopup::MakeTemplate()
{
    InterfaceParts ui("MultiplayerBuildVersionPopup");
    auto* popup = ui.Add<MultiplayerBuildVersionPopup>();
    InterfaceParts panel = ui.Notice("ui.popup.version.header", "popup/world", "ui.popup.version.text");
    popup->updateButton = panel.NoticeButton(InterfaceParts::noticeMiddle, "ui.popup.version.button");
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

void MultiplayerBuildVersionPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(updateButton->OnClick, &MultiplayerBuildVersionPopup::Update);
}

void MultiplayerBuildVersionPopup::Update()
{
    RateMeManager::Instance()->RateAppAction(); // opens the game's page in the store
    Hide();
}
