#include "meta_ui/ResumeTournamentPopup.h"

#include "duel/LevelsManager.h"
#include "fighters/GUICharacter.h"
#include "progression/TournamentManager.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIButton.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate added(PopupType::ResumeTournament, &ResumeTournamentPopup::MakeTemplate);

SceneObject* ResumeTournamentPopup::MakeTemplate()
{
    constexpr Vector2 headMiddle{400, 299};
    InterfaceParts ui("ResumeTournamentPopup");
    auto* popup = ui.Add<ResumeTournamentPopup>();
    InterfaceParts panel = ui.PopupPanel({238, 132, 660, 400}, "ui.popup.tournament.resume.header");
    popup->closeButton = panel.CloseButton();
    panel.Halo(headMiddle, 122);
    popup->head = panel.Picture(headMiddle, "portrait/31", 2);
    panel.Picture({476, 402}, "treasure/trophy-gold", 0.65f);
    popup->characterName = panel.Text({717, 231}, 40, "", {.width = 300, .color = Color::FromHex(0xffe27a)});
    panel.Panel({573, 252, 288, 85}, "inset");
    panel.Text({686, 301}, 18, "ui.popup.tournament.resume.rank", {.width = 190, .isPlain = true});
    popup->opponentsLeft = panel.Text({822, 310}, 45, "");
    popup->newButton = panel.Button({269, 429, 278, 75}, {.text = "ui.popup.tournament.resume.new"});
    popup->resumeButton =
        panel.Button({573, 429, 288, 75}, {.text = "ui.popup.tournament.resume.continue", .colour = PartColour::Green});
    return ui.Object();
}

void ResumeTournamentPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(newButton->OnClick, &ResumeTournamentPopup::NewButton_OnClick);
    ListenWhileEnabled(resumeButton->OnClick, &ResumeTournamentPopup::ResumeButton_OnClick);

    TournamentManager* tournament = TournamentManager::Instance();
    const CharacterNameType player = tournament->PlayerCharacter();
    ObjectsSpawner* spawner = LevelsManager::Instance()->ObjectsSpawner();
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
