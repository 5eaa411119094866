#include "session/StartGame.h"

#include "core/ProjectBuildDefines.h"
#include "duel/CameraController.h"
#include "duel/LevelsManager.h"
#include "duel/LocationsManager.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Template.h"
#include "engine/Trouble.h"
#include "platform/JSWrapper.h"
#include "session/GameManager.h"
#include "session/GameScene.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"

#include <algorithm>

// A game without some of its sounds can be played; one without a picture or a fighter should be mended first.
static void CheckAssets()
{
    std::vector<std::string> damaged = Files::DamagedAssets();
    const auto needed =
        std::partition(damaged.begin(), damaged.end(), [](const std::string& name) { return name.ends_with(".ogg"); });
    if (needed != damaged.begin())
        Log::Error("Sounds are missing or damaged, " + damaged.front() + " among them; ./play makes them anew");
    if (needed != damaged.end())
        Trouble::EndGame("Files of the game are missing or damaged, " + *needed +
                         " among them. Start it by ./play: that makes them anew.");
}

// The first that any start needs.
static void OpenStore()
{
    CheckAssets();
    Instantiate(JSWrapper::MakeTemplate());
}

void LaunchGame()
{
    OpenStore();
    GameScene::Open(ProjectBuildDefines::LaunchScenes().front(), LoadSceneMode::Single);
}

void StartGame()
{
    if (!JSWrapper::InstanceIfExist()) // otherwise it was launched
        OpenStore();
    auto* camera = Instantiate(CameraController::MakeTemplate())->Get<CameraController>();
    auto* game = Instantiate(GameManager::MakeTemplate())->Get<GameManager>();
    game->SetCameraController(camera);
}

static SceneObject* OpenGame()
{
    StartGame();
    return GameManager::Instance()->Owner();
}

// It comes up behind the first picture, which may take a slow machine a second.
static bool IsGameShown()
{
    const GUIScreenManager* screens = GUIScreenManager::InstanceIfExist();
    return screens && screens->CurrentActiveScreen();
}

static const GameScene gameScenes[] = {{"IntroScene", OpenGame, IsGameShown}, {"Game", OpenGame, IsGameShown}};

void StartDuel(CharacterNameType player, CharacterNameType opponent, GameType type, LocationType location)
{
    GameManager* game = GameManager::Instance();
    LevelsManager* levels = LevelsManager::Instance();
    GUIPopupManager::Instance()->ClearAll();
    if (levels->CurrentLevel())
        game->StopGame();
    if (GUIScreen* lastMatch = GUIScreenManager::Instance()->GetScreenByType(GUIScreenType::Game))
        lastMatch->Owner()->Destroy(); // it may lie below the pause

    levels->ObjectsSpawner()->SetFirstSelectedCharacter(player);
    levels->ObjectsSpawner()->SetSecondSelectedCharacter(opponent);
    if (location != LocationType::None)
        LocationsManager::Instance()->SetCurrentLocation(location);
    game->SetCurrentGameType(type);
    game->StartGame();
}

void StartNextDuel()
{
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    const CharacterNameType player = spawner->FirstSelectedCharacterNameType();
    std::vector<CharacterNameType> opponents = spawner->CharactersNameTypes();
    std::erase(opponents, player);
    std::erase(opponents, spawner->SecondSelectedCharacterNameType());
    StartDuel(player, Random::Game.Pick(opponents));
}
