#pragma once

#include "engine/Event.h"
#include "progression/ProposalManager.h"
#include "render/EffectType.h"
#include "ui/GUIControl.h"
#include "ui/ScreenAnchor.h"

#include <vector>

class FlatSprite;
class FlatTextMesh;
class GUIButton;
class GUIProposalMenu;
class IdleMotion;
class InterfaceParts;

// Adds a cell for one kind of offer to the main menu. Define a ProposalCell beside the cell's class:
//     static const ProposalCell ADDED(&FreeChestProposalMenu::AddTo);
class ProposalCell
{
public:
    using Adder = GUIProposalMenu* (*)(InterfaceParts& menu); // adds the cell to the menu's template

    explicit ProposalCell(Adder add) { Adders().push_back(add); }
    static std::vector<GUIProposalMenu*> AddAll(InterfaceParts menu);

private:
    static std::vector<Adder>& Adders();
};

struct OfferLook
{
    std::string name, text; // text keys: the offer's name, and the line below it
    std::string_view picture;
    float pictureScale = 1;
    std::string_view sign = "ui/symbol-next"; // a symbol for what a tap does
    EffectType effect{};                      // shown behind the picture
};

// A cell of the main menu that shows one kind of offer and reports the tap on it.
class GUIProposalMenu : public GUIControl
{
public:
    static constexpr ScreenPlace place = ScreenPlace(21, 530, 466, 87).Tall(23, 476, 594, 111);

    Event<GUIProposalMenu*> OnProposalClick;

    template <class Cell>
    static Cell* AddCell(InterfaceParts& menu, ProposalMenuType type, const OfferLook& look)
    {
        SceneObject* button = AddButton(menu, look.picture);
        auto* cell = button->Add<Cell>();
        cell->typeProposal = type;
        cell->AddLook(look);
        return cell;
    }

    void AddEffect(); // shows `effectType` behind the picture; call it after creating the menu
    void OnEnable() override;

    virtual void Activate();
    virtual void Deactivate(bool isImmediately = true);
    virtual void MainButton_OnClick() { OnProposalClick(this); }

    ProposalMenuType TypeProposal() const { return typeProposal; }
    bool IsActive() const;

    // Template values
    ProposalMenuType typeProposal{};
    Ref<GUIButton> mainButton;
    Ref<FlatSprite> picture, sign;
    Ref<FlatTextMesh> nameLabel, textLabel;
    Ref<IdleMotion> hop; // lets the picture hop, so that the player notices it
    EffectType effectType{};

protected:
    void HideAfter(float seconds); // unless the cell is activated again by then

    Ref<SceneObject> effect;

private:
    static SceneObject* AddButton(InterfaceParts& menu, std::string_view picture);
    void AddLook(const OfferLook& look);
    void Button_OnClick() { MainButton_OnClick(); }

    bool isOffered = false;

    REFLECT_IN_SOURCE(GUIProposalMenu)
};
