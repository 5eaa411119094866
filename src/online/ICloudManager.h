#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"
#include "ui/GUIPopup.h"

// What the player said although the other progress is the better one.
ENUM(ChoiceType, None = 0, Load = 1, Upload = 2)

// A second store for progress. It needs an account that nobody has here, so that each request only leads to the
// question to sign in, and nothing is stored or restored.
class ICloudManager : public SingletonComponent<ICloudManager>
{
public:
    static inline Event<> OnProgressDownloaded;                       // and taken over
    static inline Event<int32_t, int32_t, int32_t> OnProgressReaded; // coins, fighters and gems of the stored progress

    void OnEnable() override;
    void SaveProgressToICloud() {}
    void ReadProgressFromICloud(bool isForRestore); // otherwise only to show it
    void OpenLoginCenter(PopupType question); // needs the internet

    // Only once the player was asked whether progress may be kept there
    bool IsSavingDataAvailable() const { return isSavingDataAvailable; }

    bool isStorePopupInSettingsShowed = false; // in this run
    ChoiceType BadChoiceType = ChoiceType::None;
    int32_t AutosavedCoins = 0, AutosavedGems = 0, AutosavedCharacters = 0; // of the progress last restored

private:
    void StoreWarningPopup_OnStoreProgressResumed();
    void ICloudLoaderPopup_OnRestoreProgressAgreed();

    bool isSavingDataAvailable = false;

    REFLECT(ICloudManager)
};
