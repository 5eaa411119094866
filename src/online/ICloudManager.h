#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"
#include "ui/GUIPopup.h"

// What the player said although the other progress is the better one.
ENUM(ChoiceType, None = 0, Load = 1, Upload = 2)

// What the present or last request is for.
ENUM(ICloudInteractionState, None = 0, Save = 1, Restore = 2, Read = 3)

// A second store for progress, beside the game service's. It takes a copy after each match once the player has allowed
// it, and gives it back whole. On devices without such a store each request only leads to the question to sign in.
class ICloudManager : public SingletonComponent<ICloudManager>
{
public:
    static inline Event<> OnProgressDownloaded;                       // and taken over
    static inline Event<int32_t, int32_t, int32_t> OnProgressReaded; // coins, fighters and gems of the stored progress

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    void SaveProgressToICloud(bool isAskedFor = false); // by the player, who may not have allowed the other ones
    void ReadProgressFromICloud(bool isForRestore); // otherwise only to show it
    void OpenLoginCenter(PopupType question); // needs the internet

    // Only once the tutorial is over, or the player was asked whether progress may be kept there
    bool IsSavingDataAvailable() const { return isSavingDataAvailable; }
    bool IsProgressInDownload() const { return isProgressInDownload; }

    bool isStorePopupInSettingsShowed = false; // in this run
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
    bool areTouchesLocked = false; // while it is for a restore
    double downloadEnd = 0; // unscaled seconds: by then the store has answered, or it won't

    REFLECT_IN_SOURCE(ICloudManager)
};
