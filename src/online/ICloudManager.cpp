/*
 * Moves progress between this device and the cloud through NxICloudManager, whose events bring the
 * answers. Nothing is read or saved until AllowSaving has run. iCloudInteractionState remembers
 * the purpose of a request, so that the shared download handler knows whether to restore the
 * progress or only report it. One download runs at a time and ends by answer, failure, failed
 * login or timeout, each of which goes through EndDownload to unlock input. A finished upload
 * starts a read, which gives listeners the stored values.
 */
#include "online/ICloudManager.h"

#include "core/Scheduler.h"
#include "engine/Clock.h"
#include "online/ICloudLoaderPopup.h"
#include "online/SavedProgressData.h"
#include "online/StoreWarningPopup.h"
#include "platform/plugins/NxICloudManager.h"
#include "platform/publisher/CorvaneUtils.h"
#include "progression/StatisticsManager.h"
#include "render/FlatUIManager.h"
#include "screens/TapToStartScreen.h"
#include "screens/TutorialManager.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"

REFLECT_FIELDS(ICloudManager)

void ICloudManager::OnEnable()
{
    using Self = ICloudManager;
    ListenWhileEnabled(NxICloudManager::OnProgressDownloaded, &Self::NxICloudManager_OnProgressDownloaded);
    ListenWhileEnabled(NxICloudManager::OnICloudLoginFailed, &Self::NxICloudManager_OnICloudLoginFailed);
    ListenWhileEnabled(NxICloudManager::OnProgressDownloadFailed, &Self::NxICloudManager_OnProgressDownloadFailed);
    ListenWhileEnabled(NxICloudManager::OnProgressUploaded, &Self::NxICloudManager_OnProgressUploaded);
    ListenWhileEnabled(TapToStartScreen::OnLoaderRemoved, &Self::TapToStartScreen_OnLoaderRemoved);
    ListenWhileEnabled(TutorialManager::OnTutorialMatchesEnded, &Self::AllowSaving);
    ListenWhileEnabled(StoreWarningPopup::OnStoreProgressResumed, &Self::AllowSaving);
    ListenWhileEnabled(ICloudLoaderPopup::OnRestoreProgressAgreed, &Self::ICloudLoaderPopup_OnRestoreProgressAgreed);
}

void ICloudManager::OnFirstFrame() { NxICloudManager::Initialize(); }

void ICloudManager::OnFrame()
{
    // Unscaled time keeps the limit independent of the game's time scale. The handler clears
    // isProgressInDownload, so the timeout is reported once.
    if (isProgressInDownload && Clock::UnscaledTime() >= downloadEnd)
        NxICloudManager_OnProgressDownloadFailed();
}

void ICloudManager::OpenLoginCenter(PopupType question)
{
    if (CorvaneUtils::IsOnlineOrSaysSo())
        GUIPopupManager::Instance()->ShowPopupOver(question);
}

// ---- When saving is allowed ----

void ICloudManager::TapToStartScreen_OnLoaderRemoved()
{
    constexpr float delay = 0.5f; // seconds
    // If the tutorial matches aren't over yet, OnTutorialMatchesEnded allows saving later.
    if (TutorialManager::Instance()->IsTutorialMatchesEnded())
        Scheduler::Instance()->CallMethodWithDelay(this, {{this, &ICloudManager::AllowSaving}}, delay);
}

void ICloudManager::AllowSaving()
{
    isSavingDataAvailable = true;
    // Automatic uploads need NeededAndRestored. Other values stay as they are, so this doesn't
    // give permission to a player who has none.
    if (StatisticsManager::Instance()->ICloudStore() == ICLoudSaveType::Needed)
        StatisticsManager::Instance()->SetICloudStore(ICLoudSaveType::NeededAndRestored);
}

// ---- Saving to the cloud ----

void ICloudManager::SaveProgressToICloud(bool isAskedFor)
{
    // An upload the player asked for skips the stored permission, but isSavingDataAvailable is
    // required for both kinds.
    const bool isAllowed =
        isAskedFor || StatisticsManager::Instance()->ICloudStore() == ICLoudSaveType::NeededAndRestored;
    if (!isAllowed || !isSavingDataAvailable)
        return;
    iCloudInteractionState = ICloudInteractionState::Save;
    if (NxICloudManager::IsLocalPlayerAuthenticated())
        NxICloudManager::UploadData(SavedProgressData::OfThisDevice().ToText());
}

// ---- Reading and restoring from the cloud ----

void ICloudManager::ICloudLoaderPopup_OnRestoreProgressAgreed()
{
    const GUIScreenType screen = GUIScreenManager::Instance()->ActiveScreen();
    // A restore replaces the progress in use, so it starts only from the settings or main screen.
    if ((screen == GUIScreenType::Settings || screen == GUIScreenType::Main) && CorvaneUtils::IsOnlineOrSaysSo())
        ReadProgressFromICloud(true);
}

void ICloudManager::ReadProgressFromICloud(bool isForRestore)
{
    constexpr double longestDownload = 30; // seconds
    // A request during a download is dropped, not queued, and leaves the purpose of the running
    // one unchanged.
    if (!isSavingDataAvailable || isProgressInDownload)
        return;
    iCloudInteractionState = isForRestore ? ICloudInteractionState::Restore : ICloudInteractionState::Read;
    if (!NxICloudManager::IsLocalPlayerAuthenticated())
    {
        OpenLoginCenter(PopupType::GameCenterLogin);
        return;
    }
    // All of this must be set before DownloadData: an answer that came during the call would be
    // ignored if isProgressInDownload were still false. A download started at time 100 counts as
    // failed from 130 on.
    isProgressInDownload = true;
    downloadEnd = Clock::UnscaledTime() + longestDownload;
    // Only a restore blocks input. A read for display lets the player go on.
    areTouchesLocked = isForRestore;
    if (areTouchesLocked)
        FlatUIManager::Instance()->SetInputEnabled(false);
    NxICloudManager::DownloadData();
}

void ICloudManager::EndDownload()
{
    isProgressInDownload = false;
    // Input is enabled again only if a download locked it, since this also runs after a failed
    // login with no download under way.
    if (std::exchange(areTouchesLocked, false))
        FlatUIManager::Instance()->SetInputEnabled(true);
}

void ICloudManager::NxICloudManager_OnProgressDownloaded(std::string text)
{
    if (!isProgressInDownload)
        return; // the download has already timed out or failed
    // Comes before the text is parsed, so that input is unlocked even if the text can't be used.
    EndDownload();
    const auto save = SavedProgressData::FromText(text);
    if (!save)
        return;
    if (iCloudInteractionState == ICloudInteractionState::Restore)
        Restore(*save);
    else if (iCloudInteractionState == ICloudInteractionState::Read)
        OnProgressReaded(save->coinsProgress, static_cast<int32_t>(save->boughtCharactersID->size()),
                         save->gemsProgress);
}

void ICloudManager::Restore(const SavedProgressData& save)
{
    save.Restore();
    // These must be set before OnProgressDownloaded is raised, because ICloudLoaderPopup reads
    // them in its handler.
    AutosavedCoins = save.coinsProgress;
    AutosavedGems = save.gemsProgress;
    AutosavedCharacters = static_cast<int32_t>(save.boughtCharactersID->size());
    GUIPopupManager::Instance()->ShowPopupOver(PopupType::RestoreProgress);
    // Not asked for by the player, so it uploads only with the stored permission. It sends the
    // progress just restored to this device.
    SaveProgressToICloud();
    OnProgressDownloaded();
}

void ICloudManager::NxICloudManager_OnProgressDownloadFailed()
{
    EndDownload();
    GUIPopupManager::Instance()->ShowPopupOver(PopupType::NoProgress);
}

void ICloudManager::NxICloudManager_OnICloudLoginFailed()
{
    EndDownload();
    // A failed login during an upload opens no popup, so automatic saves don't interrupt the
    // player.
    if (iCloudInteractionState == ICloudInteractionState::Restore ||
        iCloudInteractionState == ICloudInteractionState::Read)
        OpenLoginCenter(PopupType::ICloudLogin);
}
