#include "meta_ui/ResumeTournamentPopup.h"

#include "meta_ui/GUICharacter.h"
#include "progression/TournamentManager.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIButton.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::ResumeTournament, &ResumeTournamentPopup::MakeTemplate);

SceneObject* ResumeTournamentPopup::MakeTemplate()
{
    constexpr Vector2 headMiddle{400, 299};
    InterfaceParts ui("ResumeTournamentPopup");
    auto* popup = ui.Add<ResumeTournamentPopup>();
    InterfaceParts panel =
        ui.PopupPanel(ScreenPlace(238, 132, 660, 400).Tall(40, 175, 560, 787), "ui.popup.tournament.resume.header");
    popup->closeButton = panel.CloseButton();

    InterfaceParts portrait = panel.Area(ScreenPlace(278, 177, 244, 244).Tall(173, 217, 293, 293), "Portrait");
    portrait.Halo(headMiddle, 122);
    popup->head = portrait.Picture(headMiddle, "portrait/31", 2);
    portrait.Picture({476, 380}, "treasure/trophy-gold", 0.65f);

    InterfaceParts facts = panel.Area(ScreenPlace(572, 190, 289, 147).Tall(146, 522, 347, 177), "Facts");
    popup->characterName = facts.Text({716, 231}, 40, "", {.width = 285, .color = Color::FromHex(0xffe27a)});
    facts.Panel({572, 252, 289, 85}, "inset");
    facts.Text({686, 301}, 18, "ui.popup.tournament.resume.rank", {.width = 190, .isPlain = true});
    popup->opponentsLeft = facts.Text({822, 310}, 45, "");

    constexpr ScreenPlace anew = ScreenPlace(269, 429, 289, 75).Tall(146, 838, 347, 90),
                          goOn = ScreenPlace(572, 429, 289, 75).Tall(146, 729, 347, 90);
    popup->newButton = panel.Area(anew).Button(anew, {.text = "ui.popup.tournament.resume.new"});
    popup->resumeButton =
        panel.Area(goOn).Button(goOn, {.text = "ui.popup.tournament.resume.continue", .colour = PartColour::Green});
    return ui.Object();
}

void ResumeTournamentPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(newButton->OnClick, &ResumeTournamentPopup::NewButton_OnClick);
    ListenWhileEnabled(resumeButton->OnClick, &ResumeTournamentPopup::ResumeButton_OnClick);

    TournamentManager* tournament = TournamentManager::Instance();
    const CharacterNameType player = tournament->PlayerCharacter();
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    if (const GUICharacter* figure = spawner->GetGUICharacter(player))
        head->SetSprite(figure->RouletteSpriteCollectionsData(), figure->IconPopupName());
    characterName->SetText(spawner->GetCharacterLocalizedName(player));
    opponentsLeft->SetText(std::to_string(static_cast<int32_t>(tournament->Enemies().size()) -
                                          tournament->CurrentTournament().currentEnemyNumber));
}

void ResumeTournamentPopup::Answer(TournamentResumeType answer)
{
    resumeType = answer;
    Hide();
}
