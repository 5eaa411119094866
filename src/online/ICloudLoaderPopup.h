#pragma once

#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;

// Shows the progress in the cloud beside the progress on this device. The player chooses which of the two to keep.
class ICloudLoaderPopup : public GUIPopup
{
public:
    static inline Event<> OnRestoreProgressAgreed;

    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    struct Progress
    {
        int32_t characters = 0, gems = 0, coins = 0; // compared in this order
        auto operator<=>(const Progress&) const = default;
    };
    struct Labels
    {
        Ref<FlatTextMesh> coins, gems, vivezes;

        void Show(const Progress& progress) const;

        REFLECT(Labels, coins, gems, vivezes)
    };

    static Progress OnThisDevice();
    void ShowSaved(const Progress& progress);
    void Choose(bool isLoad);
    void Read(); // fetches the cloud's progress, only to show it
    void Load();
    void Upload();
    void LoadButton_OnClick() { Choose(true); }
    void UploadButton_OnClick() { Choose(false); }
    void ICloudManager_OnProgressDownloaded();
    void ICloudManager_OnProgressReaded(int32_t coins, int32_t characters, int32_t gems);
    void WarningRestoreProgress_OnButtonClicked(bool isYes);

    // Template values
    Labels load, upload; // show the cloud's progress and this device's
    Ref<GUIButton> loadButton, uploadButton;

    Progress saved; // in the cloud
    void (ICloudLoaderPopup::*whenOnTop)() = nullptr;

    REFLECT(ICloudLoaderPopup, load, upload, loadButton, uploadButton)
};
