/*
 * Puts the cloud's progress beside this device's and carries out the player's choice between them.
 * The popup first fills its labels from the last restored values, then asks ICloudManager for a
 * fresh read, whose result arrives through OnProgressReaded. ShowSaved keeps each result in
 * `saved`, which Choose compares with the device to decide whether a warning is needed. Actions
 * that may open another popup are stored in whenOnTop, and OnFrame runs them once this popup is
 * the active one.
 */
#include "online/ICloudLoaderPopup.h"

#include "online/ICloudManager.h"
#include "online/WarningRestoreProgress.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIPopupManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::ICloudLoader, &ICloudLoaderPopup::MakeTemplate);
// Setting the flag keeps OnFirstFrame from opening the store warning over this sample. The event
// must come after ShowPopup, because the popup listens only while it is enabled.
static const PopupSample ADDED(PopupType::ICloudLoader, "", [] {
    ICloudManager::Instance()->isStorePopupInSettingsShowed = true;
    if (GUIPopupManager::Instance()->ShowPopup(PopupType::ICloudLoader))
        ICloudManager::OnProgressReaded(12450, 24, 86);
});
static const PopupSample first(PopupType::ICloudLoader, "first",
                               [] { GUIPopupManager::Instance()->ShowPopup(PopupType::ICloudLoader); });

SceneObject* ICloudLoaderPopup::MakeTemplate()
{
    const std::string texts = "ui.popup.settings.chooseprogress.";
    InterfaceParts ui("ICloudLoaderPopup");
    auto* popup = ui.Add<ICloudLoaderPopup>();
    InterfaceParts panel = ui.PopupPanel({316, 128, 504, 382}, texts + "header");
    // Builds one column and returns its labels. They stay empty in the template and get their text
    // from ShowSaved.
    const auto addSide = [&panel](float x, const std::string& title) {
        InterfaceParts side = panel.Panel({x, 192, 215, 201}, "inset");
        side.Text({x + 107, 224}, 22, title, {.width = 200});
        const auto addLine = [&](float baseline, std::string_view icon) {
            side.Picture({x + 55, baseline - 8}, icon, 0.6f);
            return side.Text({x + 82, baseline}, 23, "", {.anchor = TextAnchor::MiddleLeft, .width = 125});
        };
        return Labels{.coins = addLine(265, "ui/coin"),
                      .gems = addLine(310, "ui/gem"),
                      .vivezes = addLine(359, "ui/symbol-duel")};
    };
    popup->load = addSide(346, texts + "cloud");
    popup->upload = addSide(575, texts + "device");
    popup->loadButton = panel.NoticeButton(InterfaceParts::noticeLeft, texts + "load");
    popup->uploadButton = panel.NoticeButton(InterfaceParts::noticeRight, texts + "upload");
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

void ICloudLoaderPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(loadButton->OnClick, &ICloudLoaderPopup::LoadButton_OnClick);
    ListenWhileEnabled(uploadButton->OnClick, &ICloudLoaderPopup::UploadButton_OnClick);
    ListenWhileEnabled(ICloudManager::OnProgressDownloaded, &ICloudLoaderPopup::ICloudManager_OnProgressDownloaded);
    ListenWhileEnabled(ICloudManager::OnProgressReaded, &ICloudLoaderPopup::ICloudManager_OnProgressReaded);
    ListenWhileEnabled(WarningRestoreProgress::OnButtonClicked,
                       &ICloudLoaderPopup::WarningRestoreProgress_OnButtonClicked);
    // Fills both columns at once from the last restored values, so that they aren't blank while
    // the read is under way.
    ICloudManager_OnProgressDownloaded();
}

void ICloudLoaderPopup::OnFirstFrame()
{
    // The read waits behind the store warning, if that opens. StoreWarningPopup can raise the
    // event that makes ICloudManager allow saving, and without this permission a read returns at
    // once.
    whenOnTop = &ICloudLoaderPopup::Read;
    if (!std::exchange(ICloudManager::Instance()->isStorePopupInSettingsShowed, true))
        GUIPopupManager::Instance()->ShowPopupOver(PopupType::StoreWarning);
}

// An action that may open another popup waits until this popup is on top again.
void ICloudLoaderPopup::OnFrame()
{
    GUIPopup::OnFrame();
    // The pointer is cleared before the call, so the action runs once and may itself set a new
    // one.
    if (whenOnTop && GUIPopupManager::Instance()->ActivePopup() == this)
        (this->*std::exchange(whenOnTop, nullptr))();
}

// ---- Progress in the cloud and on this device ----

ICloudLoaderPopup::Progress ICloudLoaderPopup::OnThisDevice()
{
    const StatisticsManager* statistics = StatisticsManager::Instance();
    return {.characters = static_cast<int32_t>(ShopManager::Instance()->BoughtCharacters().size()),
            .gems = statistics->Gems(),
            .coins = statistics->Coins()};
}

void ICloudLoaderPopup::Labels::Show(const Progress& progress) const
{
    coins->SetText(std::to_string(progress.coins));
    gems->SetText(std::to_string(progress.gems));
    vivezes->SetText(std::to_string(progress.characters) + "/" +
                     std::to_string(ShopManager::Instance()->AvailableCharacters().size()));
}

// The device's column is read anew each time, so after a restore it shows the restored values too.
void ICloudLoaderPopup::ShowSaved(const Progress& progress)
{
    saved = progress;
    load.Show(saved);
    upload.Show(OnThisDevice());
}

void ICloudLoaderPopup::ICloudManager_OnProgressDownloaded()
{
    const ICloudManager* cloud = ICloudManager::Instance();
    ShowSaved({.characters = cloud->AutosavedCharacters, .gems = cloud->AutosavedGems, .coins = cloud->AutosavedCoins});
}

void ICloudLoaderPopup::ICloudManager_OnProgressReaded(int32_t coins, int32_t characters, int32_t gems)
{
    ShowSaved({.characters = characters, .gems = gems, .coins = coins});
}

// ---- Choosing ----

// The player must confirm a choice that would replace the better progress.
void ICloudLoaderPopup::Choose(bool isLoad)
{
    ICloudManager* cloud = ICloudManager::Instance();
    // Characters decide first, then gems, then coins: 24 characters with 86 gems beat 23
    // characters with 500 gems. Equal progress counts as not better.
    const bool isCloudBetter = saved > OnThisDevice();
    if (!cloud->IsSavingDataAvailable())
        return;
    // Loading better cloud progress, or uploading when the cloud's isn't better, goes ahead
    // without a question. With equal progress, an upload therefore runs directly while a load asks
    // first.
    if (isLoad == isCloudBetter)
    {
        isLoad ? Load() : Upload();
        return;
    }
    cloud->BadChoiceType = isLoad ? ChoiceType::Load : ChoiceType::Upload;
    GUIPopupManager::Instance()->ShowPopupOver(PopupType::WarningRestoreProgress);
}

void ICloudLoaderPopup::Read() { ICloudManager::Instance()->ReadProgressFromICloud(false); }
// Only raises the event. ICloudManager answers it by checking the screen and the connection, and
// then downloads the progress again instead of using `saved`.
void ICloudLoaderPopup::Load() { OnRestoreProgressAgreed(); }
// True marks the upload as asked for by the player, so it doesn't need the stored permission for
// automatic ones.
void ICloudLoaderPopup::Upload() { ICloudManager::Instance()->SaveProgressToICloud(true); }

void ICloudLoaderPopup::WarningRestoreProgress_OnButtonClicked(bool isYes)
{
    // The choice is cleared whatever the answer is, so a later answer can't repeat an old one.
    const ChoiceType choice = std::exchange(ICloudManager::Instance()->BadChoiceType, ChoiceType::None);
    // Not run here, because both actions wait in OnFrame until this popup is the active one again.
    if (isYes && choice != ChoiceType::None)
        whenOnTop = choice == ChoiceType::Load ? &ICloudLoaderPopup::Load : &ICloudLoaderPopup::Upload;
}
