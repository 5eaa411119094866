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
    FlatTextMeshData words = characterDescription->Data();
    words.breakMode = LineBreakMode::LineBreak;
    characterDescription->SetData(words);
    return panel;
}

// After the sentence that ends nearest to the middle.
static std::string InTwoLines(std::string text)
{
    const auto distance = [&text](size_t at) {
        return at > text.size() / 2 ? at - text.size() / 2 : text.size() / 2 - at;
    };
    size_t best = text.npos, length = 0;
    for (const std::string_view end : {". ", "! ", "? ", "。", "！", "？"})
        for (size_t at = text.find(end); at != text.npos; at = text.find(end, at + 1))
            if (at + end.size() < text.size() && (best == text.npos || distance(at) < distance(best)))
            {
                best = at;
                length = end.size();
            }
    if (best != text.npos)
        text.insert(best + length, "\n");
    return text;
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
    characterDescription->SetText(InTwoLines(spawner->GetCharacterLocalizedDescription(type)));
    flag->SetSprite(shown->IsPremium() ? "ui/badge-premium" : "ui/badge-usual");
}

void FighterPopup::OnFirstFrame()
{
    if (!item)
        Hide();
}

void FighterPopup::ThrowConfetti(EffectType effect)
{
    constexpr Vector3 overHead{0, 330};
    ShowInterfaceEffect(effect, fighter->GetTransform(), flag)->SetLocalPosition(overHead);
}

void FighterPopup::Celebrate() { celebration = CheerAndHide(); }

Routine FighterPopup::CheerAndHide()
{
    ThrowConfetti(EffectType::GUIPopupBuyCharacterConfetti);
    co_await fighter->Cheer(item->IsPremium());
    Hide();
}
