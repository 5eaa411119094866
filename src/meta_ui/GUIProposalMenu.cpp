#include "meta_ui/GUIProposalMenu.h"

#include "core/Scheduler.h"
#include "engine/Template.h"
#include "render/EffectsManager.h"
#include "render/FlatUIItem.h"
#include "ui/InterfaceParts.h"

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

void GUIProposalMenu::OnEnable()
{
    if (mainButton)
        mainButton->OnClick += {this, &GUIProposalMenu::Button_OnClick};
}

void GUIProposalMenu::OnDisable()
{
    if (mainButton)
        mainButton->OnClick -= {this, &GUIProposalMenu::Button_OnClick};
}

bool GUIProposalMenu::IsActive() const { return Owner()->IsActiveSelf(); }

void GUIProposalMenu::Activate()
{
    Owner()->SetActive(true);
    if (!iconCellTransform)
        return;
    if (currentEffect)
        currentEffect->Destroy();
    if (effectType != EffectType::None)
        currentEffect =
            Instantiate(EffectsManager::Instance()->EffectPrefabByType(effectType), iconCellTransform.Get());
}

// In the next frame, for its own button may be what was tapped.
void GUIProposalMenu::Deactivate(bool)
{
    Scheduler::Instance()->CallMethodWithDelay(this, [cell = Ref<SceneObject>(Owner())] { cell->SetActive(false); }, 0);
    if (currentEffect)
        currentEffect->Destroy();
}
