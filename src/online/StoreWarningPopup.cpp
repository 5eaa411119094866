#include "online/StoreWarningPopup.h"

#include "progression/StatisticsManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::StoreWarning, &StoreWarningPopup::MakeTemplate);

SceneObject* StoreWarningPopup::MakeTemplate()
{
    InterfaceParts ui("StoreWarningPopup");
    auto* popup = ui.Add<StoreWarningPopup>();
    const std::string texts = "ui.popup.settings.googleplay.storeprogresswarning.";
    InterfaceParts panel = ui.Notice(texts + "header", "popup/saved", texts + "middlelabel");
    popup->noButton = panel.NoticeButton(InterfaceParts::noticeLeft, "ui.button.no", PartColour::Blue);
    popup->yesButton = panel.NoticeButton(InterfaceParts::noticeRight, "ui.button.yes", PartColour::Blue);
    return ui.Object();
}

void StoreWarningPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(yesButton->OnClick, &StoreWarningPopup::Yes);
    ListenWhileEnabled(noButton->OnClick, &StoreWarningPopup::No);
}

void StoreWarningPopup::Answer(bool isNeeded)
{
    StatisticsManager::Instance()->SetICloudStore(isNeeded ? ICLoudSaveType::Needed : ICLoudSaveType::UnNeeded);
    OnStoreProgressResumed();
    HideImmediately();
}
