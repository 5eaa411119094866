#pragma once

#include "meta_ui/GUIProposalMenu.h"

// A chest that comes by itself: it waits, can be had at once for one video a day, then jumps until it is opened.
class FreeChestProposalMenu : public GUIProposalMenu
{
public:
    static GUIProposalMenu* AddTo(InterfaceParts& menu);

    void OnEnable() override;
    void Deactivate(bool isImmediately) override;
    void MainButton_OnClick() override;
    void GetAward(); // its wait has been skipped

private:
    void ShowTimeLeft(int32_t seconds);

    Ref<SceneObject> waiting, alert;
    Ref<FlatTextMesh> timerLabel;

    REFLECT(FreeChestProposalMenu, waiting, alert, timerLabel)
};
