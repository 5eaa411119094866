#pragma once

#include "meta_ui/GUIProposalMenu.h"

// The menu's cell for the free chest, with the time until it can be opened. Once a day, a video skips that time.
class FreeChestProposalMenu : public GUIProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

    void OnEnable() override;
    void Deactivate(bool isImmediately) override;
    void MainButton_OnClick() override;
    void GetAward(); // opens the chest after a video has skipped its time

private:
    void ShowTimeLeft(int32_t seconds);

    Ref<SceneObject> waiting, alert;
    Ref<FlatTextMesh> timerLabel;

    REFLECT(FreeChestProposalMenu, waiting, alert, timerLabel)
};
