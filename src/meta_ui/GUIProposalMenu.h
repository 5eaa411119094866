#pragma once

#include "engine/Event.h"
#include "progression/ProposalManager.h"
#include "render/EffectType.h"
#include "ui/GUIControl.h"

class FlatUIItem;

// A cell of the main menu that shows one kind of offer and reports the tap on it.
class GUIProposalMenu : public GUIControl
{
public:
    Event<GUIProposalMenu*> OnProposalClick;

    void OnEnable() override;
    void OnDisable() override;

    virtual void Activate();
    virtual void Deactivate(bool isImmediately = true);
    virtual void MainButton_OnClick() { OnProposalClick(this); }

    ProposalMenuType TypeProposal() const { return typeProposal; }
    bool IsActive() const;

    // Template values
    ProposalMenuType typeProposal{};
    Ref<FlatUIItem> mainButton;
    Ref<Transform> iconCellTransform; // where the effect is that draws the eye
    EffectType effectType{};

protected:
    Ref<SceneObject> currentEffect;

private:
    void Button_OnClick() { MainButton_OnClick(); }

    REFLECT(GUIProposalMenu, typeProposal, mainButton, iconCellTransform, effectType)
};
