#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"
#include "ui/GUIPopup.h"

// A load or upload that would replace better progress with worse. The player must confirm it.
ENUM(ChoiceType, None = 0, Load = 1, Upload = 2)

// The purpose of the current or last request.
ENUM(ICloudInteractionState, None = 0, Save = 1, Restore = 2, Read = 3)

// A second cloud store for progress, beside the game service's. If the player allows it, his progress is saved there,
// for example after each match. On devices without such a store, nothing is saved, and reading only opens a popup that
// asks the player to sign in.
class ICloudManager : public SingletonComponent<ICloudManager>
{
public:
    static inline Event<> OnProgressDownloaded;                       // raised after the progress was restored
    static inline Event<int32_t, int32_t, int32_t> OnProgressReaded; // coins, fighters and gems of the stored progress

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    // isAskedFor: the player started this upload himself. All others need his permission.
    void SaveProgressToICloud(bool isAskedFor = false);
    void ReadProgressFromICloud(bool isForRestore); // false: only to show it
    void OpenLoginCenter(PopupType question); // offline, shows a notice instead

    // False at first, for example during the tutorial.
    bool IsSavingDataAvailable() const { return isSavingDataAvailable; }
    bool IsProgressInDownload() const { return isProgressInDownload; }

    bool isStorePopupInSettingsShowed = false; // since the game was started
    ChoiceType BadChoiceType = ChoiceType::None;
    int32_t AutosavedCoins = 0, AutosavedGems = 0, AutosavedCharacters = 0; // of the progress last restored

private:
    void AllowSaving();
    void Restore(const struct SavedProgressData& save);
    void EndDownload();
    void TapToStartScreen_OnLoaderRemoved();
    void ICloudLoaderPopup_OnRestoreProgressAgreed();
    void NxICloudManager_OnProgressDownloaded(std::string text);
    void NxICloudManager_OnICloudLoginFailed();
    void NxICloudManager_OnProgressDownloadFailed();
    void NxICloudManager_OnProgressUploaded() { ReadProgressFromICloud(false); }

    ICloudInteractionState iCloudInteractionState{};
    bool isSavingDataAvailable = false;
    bool isProgressInDownload = false;
    bool areTouchesLocked = false; // during a download for a restore
    double downloadEnd = 0; // unscaled time at which an unanswered download counts as failed

    REFLECT_IN_SOURCE(ICloudManager)
};
