#include "screens/GameScreen.h"

#include "core/LocalisationManager.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Template.h"
#include "fighters/Character.h"
#include "screens/Banner.h"
#include "screens/DistanceMark.h"
#include "screens/DraggerGizmos.h"
#include "screens/HealthPanel.h"
#include "screens/TurnTimer.h"
#include "screens/Tutorial.h"
#include "screens/TutorialManager.h"
#include "session/GameManager.h"
#include "session/Managers.h"
#include "session/ObjectsSpawner.h"
#include "sound/AudioManager.h"
#include "ui/GUIScreenManager.h"

static ObjectsSpawner* Spawner() { return Managers::Instance()->CachedLevelsManager()->ObjectsSpawner(); }

template <class T>
static T* Add(SceneObject* screen, SceneObject* part)
{
    part->SetParent(screen, false);
    return part->Get<T>();
}

static const ScreenTemplate added(GUIScreenType::Game, &GameScreen::MakeTemplate);

SceneObject* GameScreen::MakeTemplate()
{
    SceneObject* object = SceneObject::CreateTemplate("GameScreen");
    auto* screen = object->Add<GameScreen>();
    screen->firstPlayer = Add<HealthPanel>(object, HealthPanel::MakeTemplate(false));
    screen->secondPlayer = Add<HealthPanel>(object, HealthPanel::MakeTemplate(true));
    screen->turnBanner = Add<Banner>(object, Banner::MakeTemplate());
    screen->turnBanner->Owner()->SetName("TurnBanner");
    screen->banner = Add<Banner>(object, Banner::MakeTemplate());
    screen->distanceMark = Add<::DistanceMark>(object, DistanceMark::MakeTemplate());
    screen->draggerGizmos = Add<::DraggerGizmos>(object, DraggerGizmos::MakeTemplate());
    return object;
}

void GameScreen::OnCreate()
{
    GameManager::Instance()->SetIsGamePaused(false);

    ShowFighters();
    distanceMark->SetFighter(Spawner()->SecondSelectedCharacterNameType());
}

void GameScreen::ShowFighters()
{
    const CharacterNameType first = Spawner()->FirstSelectedCharacterNameType();
    const CharacterNameType second = Spawner()->SecondSelectedCharacterNameType();
    firstPlayer->SetFighter(first, Spawner()->GetCharacterLocalizedName(first));
    secondPlayer->SetFighter(second, Spawner()->GetCharacterLocalizedName(second));
}

void GameScreen::OnEnable()
{
    ListenWhileEnabled(Level::OnPlayerChanged, &GameScreen::Level_OnPlayerChanged);
    ListenWhileEnabled(LocalisationManager::OnLanguageChanged, &GameScreen::ShowFighters);
}

// Everything keeps its size relative to the view's height. A narrow view shrinks it until both corners fit, and in a
// small window it stays large enough to read.
void GameScreen::Arrange(Vector2 size)
{
    constexpr float usualHeight = 736, narrowestWidth = 2 * HealthPanel::width + 90;
    constexpr float smallestScale = 0.8f; // of the window's pixels
    const float scale =
        std::min(size.x / narrowestWidth, std::max(size.y / usualHeight, smallestScale * GUIScreenManager::GuiScale()));

    const auto place = [scale](const Component* part, Vector2 position) {
        part->GetTransform()->SetLocalPosition(position);
        part->GetTransform()->SetLocalScale({scale, scale, 1});
    };
    place(firstPlayer, {0, size.y});
    place(secondPlayer, size);
    place(distanceMark, {});
    place(draggerGizmos, {});
    banner->GetTransform()->SetLocalPosition({size.x / 2, size.y * 0.62f});
    turnBanner->GetTransform()->SetLocalPosition({size.x / 2, size.y * 0.72f});

    constexpr float markHalfHeight = 45;
    distanceMark->SetHighestPlace(size.y - (HealthPanel::height + markHalfHeight) * scale);
}

void GameScreen::OnFrame()
{
    constexpr float knockoutTime = 2; // seconds
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (!hasTurnBegun && level && level->CurrentWeapon())
        Level_OnPlayerChanged(1); // nobody is told of the first turn
    if (draggerGizmos->Owner()->IsActive())
        turnBanner->Leave(); // it would lie over the readout
    if (isKnockoutShown || !level || !level->LostCharacter())
        return;
    isKnockoutShown = true;
    turnBanner->Hide();
    banner->Show("ui.game.knockout", "red", knockoutTime);
}

void GameScreen::Level_OnPlayerChanged(int32_t player)
{
    constexpr float shownTime = 1.1f; // seconds
    const bool isFirst = player == 1;
    hasTurnBegun = true;
    firstPlayer->SetIsActive(isFirst);
    secondPlayer->SetIsActive(!isFirst);
    distanceMark->SetFighter(isFirst ? Spawner()->SecondSelectedCharacterNameType()
                                     : Spawner()->FirstSelectedCharacterNameType());

    const Level* level = LevelsManager::Instance()->CurrentLevel();
    const auto isFighting = [](const Character* fighter) { return fighter && fighter->Health() > 0; };
    const bool isSomethingElseSaid = banner->Owner()->IsActive();
    if (!level || isSomethingElseSaid || !isFighting(level->ActiveCharacter()) || !isFighting(level->InactiveViveze()))
        return;
    if (IsAgainstComputer(level->GameType()))
        turnBanner->Show(isFirst ? "ui.game.turn.player" : "ui.game.turn.opponent", isFirst ? "green" : "violet",
                         shownTime);
    else
        turnBanner->Show(isFirst ? "ui.game.turn.player1" : "ui.game.turn.player2", isFirst ? "green" : "blue",
                         shownTime);
}

void GameScreen::ShowFinishHim(bool isMan)
{
    constexpr float shownTime = 1.8f; // seconds
    turnBanner->Hide();
    banner->Show(isMan ? "ui.game.finish_him" : "ui.game.finish_her", "amber", shownTime);
    AudioManager::PlayAudioWithKey(isMan ? "finish_him" : "finish_her");
    AudioManager::PlayAudioWithKey("finish_him_appear");
}

void GameScreen::BackButtonPressed()
{
    GameManager* game = GameManager::Instance();
    Tutorial* tutorial = Managers::Instance()->CachedTutorialManager()->CachedTutorial();
    if (tutorial && tutorial->IsTutorialAnimationPlaying())
        tutorial->BackButtonPressed();
    if (game->IsGamePaused())
        return;
    game->SetIsGamePaused(true);
    Managers::Instance()->CachedGUIScreenManager()->HideCurrentAndShow(GUIScreenType::Pause);
}

// Nothing here can be pressed, and screens that can lie over this one pause the match.
bool GameScreen::IsTouchOnGameField(TouchInfo*) { return Owner()->IsActive(); }

void GameScreen::SetFirstPlayerHealthFill(float value, bool immediately) { firstPlayer->SetFill(value, immediately); }
void GameScreen::SetSecondPlayerHealthFill(float value, bool immediately) { secondPlayer->SetFill(value, immediately); }

::TurnTimer* GameScreen::TurnTimer()
{
    if (!turnTimer)
        turnTimer = SceneObject::Create("TurnTimer", GetTransform())->Add<::TurnTimer>();
    return turnTimer;
}

::GameScreen* GUIScreenManager::GameScreen() const
{
    GUIScreen* screen = GetScreenByType(GUIScreenType::Game);
    return screen ? screen->As<::GameScreen>() : nullptr;
}
