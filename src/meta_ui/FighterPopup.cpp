#include "meta_ui/FighterPopup.h"

#include "engine/Skeleton.h"
#include "progression/ShopItemCharacter.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIRibbon.h"
#include "ui/InterfaceEffect.h"
#include "ui/InterfaceParts.h"
#include "ui/TwoLines.h"

REFLECT_FIELDS(FighterPopup, fighter, characterName, characterDescription, flag)

InterfaceParts FighterPopup::AddFighter(InterfaceParts& ui, const Layout& layout)
{
    constexpr float questionWidth = 344;
    const Rect& wide = layout.panel.wide;
    const Vector2 feet = layout.feet;
    const float questionTop = wide.y + 60, questionHeight = layout.lowest - questionTop;
    constexpr float uprightGrowth = 1.2f, uprightStage = 522, uprightEdge = 36;
    const float uprightHeight = uprightStage + questionHeight * uprightGrowth + uprightEdge,
                uprightTop = (1136 - uprightHeight) / 2;
    InterfaceParts panel = ui.PopupPanel(ScreenPlace(layout.panel).Tall(40, uprightTop, 560, uprightHeight), "");
    characterName = panel.Object()->GetInChildren<GUIRibbon>(true);

    InterfaceParts stage =
        panel.Area(ScreenPlace(feet.x - 150, feet.y - 350, 300, 390).Tall(140, uprightTop + 36, 360, 468));
    fighter = ShownFighter::AddTo(stage, feet, 1.12f);
    flag = stage.Picture({wide.x + 80, wide.y + 64}, "ui/badge-usual");

    InterfaceParts question =
        panel.Area(ScreenPlace(layout.askedAt - questionWidth / 2, questionTop, questionWidth, questionHeight)
                       .Tall(320 - questionWidth * uprightGrowth / 2, uprightTop + uprightStage,
                             questionWidth * uprightGrowth, questionHeight * uprightGrowth));
    const float descriptionTop = wide.y + 92; // about the middle of the text's two lines
    characterDescription =
        question.Text({layout.askedAt, descriptionTop}, 22, "", {.width = questionWidth, .isPlain = true});
    characterDescription->SetBreakMode(LineBreakMode::LineBreak);
    if (layout.hasCloseButton)
        closeButton = panel.CloseButton();
    return question;
}

void FighterPopup::ShowFighter(ShopItemCharacter* shown)
{
    item = shown;
    if (!shown)
        return;
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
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
    Transform* upperEdge = characterName->GetTransform()->Parent(); // the title itself may still be unrolling
    ShowInterfaceEffect(effect, upperEdge, characterName->ribbon, -1); // behind the title and the texts
}

void FighterPopup::Celebrate() { celebration = CheerAndHide(); }

Routine FighterPopup::CheerAndHide()
{
    ThrowConfetti(EffectType::GUIPopupBuyCharacterConfetti);
    co_await fighter->Cheer(item->IsPremium());
    Hide();
}
