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

// If only sounds are missing or damaged, the game can be played. If any other file is, the game ends with a message.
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

// The first step of every start of the game.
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
    if (!JSWrapper::InstanceIfExist()) // otherwise LaunchGame() has made it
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

// The loading picture stays until this is true.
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
        lastMatch->Owner()->Destroy(); // it may still exist below the pause screen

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
