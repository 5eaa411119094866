#include "meta_ui/GUIProposalMenu.h"

#include "core/Scheduler.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIButton.h"
#include "ui/IdleMotion.h"
#include "ui/InterfaceEffect.h"
#include "ui/InterfaceParts.h"

REFLECT_FIELDS(GUIProposalMenu, typeProposal, mainButton, picture, sign, nameLabel, textLabel, hop, effectType)

std::vector<ProposalCell::Adder>& ProposalCell::Adders()
{
    static std::vector<Adder> adders;
    return adders;
}

std::vector<GUIProposalMenu*> ProposalCell::AddAll(InterfaceParts menu)
{
    std::vector<GUIProposalMenu*> cells;
    for (const Adder add : Adders())
        cells.push_back(add(menu));
    return cells;
}

SceneObject* GUIProposalMenu::AddButton(InterfaceParts& menu, std::string_view picture)
{
    return menu.Button(place, {.colour = PartColour::Amber, .icon = picture})->Owner();
}

void GUIProposalMenu::AddLook(const OfferLook& look)
{
    constexpr Vector2 pictureAt{-185, -4}, nameAt{-88, -7}, textAt{-86, 25}, signAt{196, 0}; // from the cell's middle
    constexpr float lean = 5, textWidth = 250, hopHeight = 10;
    effectType = look.effect;
    mainButton = Owner()->Get<GUIButton>();
    picture = mainButton->icon;
    picture->SetScale({look.pictureScale, look.pictureScale});
    picture->GetTransform()->SetLocalPosition(pictureAt);
    picture->GetTransform()->SetLocalEuler({0, 0, lean});
    hop = picture->Owner()->Add<IdleMotion>();
    hop->hopHeight = hopHeight;

    InterfaceParts writing(mainButton->writing->Object());
    nameLabel = writing.Text(nameAt, 29, look.name, {.anchor = TextAnchor::MiddleLeft, .width = textWidth});
    textLabel = writing.Text(textAt, 20, look.text, {.anchor = TextAnchor::MiddleLeft, .width = textWidth});
    sign = writing.Picture(signAt, look.sign);
}

void GUIProposalMenu::AddEffect() { effect = ShowInterfaceEffect(effectType, picture->GetTransform(), picture, -1); }

void GUIProposalMenu::OnEnable()
{
    if (mainButton)
        ListenWhileEnabled(mainButton->OnClick, &GUIProposalMenu::Button_OnClick);
}

bool GUIProposalMenu::IsActive() const { return Owner()->IsActiveSelf(); }

void GUIProposalMenu::Activate()
{
    isOffered = true;
    Owner()->SetActive(true);
}

// Doesn't hide the cell at once, since a click on the cell's own button may have led here.
void GUIProposalMenu::Deactivate(bool) { HideAfter(0); }

void GUIProposalMenu::HideAfter(float seconds)
{
    isOffered = false;
    const auto hide = [this] {
        if (!isOffered)
            Owner()->SetActive(false);
    };
    Scheduler::Instance()->CallMethodWithDelay(this, hide, seconds);
}
