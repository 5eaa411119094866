#include "meta_ui/FighterPopup.h"

#include "duel/LevelsManager.h"
#include "progression/ShopItemCharacter.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "session/Managers.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIRibbon.h"
#include "ui/InterfaceEffect.h"
#include "ui/InterfaceParts.h"

InterfaceParts FighterPopup::AddFighter(InterfaceParts& ui, const ScreenPlace& panelPlace, Vector2 feet)
{
    InterfaceParts panel = ui.PopupPanel(panelPlace, "");
    characterName = panel.Object()->GetInChildren<GUIRibbon>(true);
    fighter = ShownFighter::AddTo(panel, feet, 1.12f);
    flag = panel.Picture({panelPlace.wide.x + 80, panelPlace.wide.y + 64}, "ui/badge-usual");
    const float descriptionTop = panelPlace.wide.y + 92; // the middle of two lines
    characterDescription = panel.Text({735, descriptionTop}, 22, "", {.width = 344, .isPlain = true});
    return panel;
}

void FighterPopup::ShowFighter(ShopItemCharacter* shown)
{
    item = shown;
    if (!shown)
        return;
    ObjectsSpawner* spawner = Managers::Instance()->CachedLevelsManager()->ObjectsSpawner();
    const CharacterNameType type = shown->BaseNameType();
    fighter->Show(type);
    characterName->label->SetText(spawner->GetCharacterLocalizedName(type));
    characterDescription->SetText(spawner->GetCharacterLocalizedDescription(type));
    flag->SetSprite(shown->IsPremium() ? "ui/badge-premium" : "ui/badge-usual");
}

void FighterPopup::OnFirstFrame()
{
    if (!item)
        Hide();
}

void FighterPopup::Celebrate() { celebration = CheerAndHide(); }

Routine FighterPopup::CheerAndHide()
{
    ShowInterfaceEffect(EffectType::GUIPopupBuyCharacterConfetti, flag->GetTransform()->Parent(), flag);
    co_await UnscaledSeconds(fighter->Cheer(item->IsPremium()));
    Hide();
}
