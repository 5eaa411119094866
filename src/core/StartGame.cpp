#include "core/StartGame.h"

#include "core/GameManager.h"
#include "core/Managers.h"
#include "core/ObjectsSpawner.h"
#include "duel/CameraController.h"
#include "duel/LevelsManager.h"
#include "duel/LocationsManager.h"
#include "engine/Random.h"
#include "engine/Template.h"
#include "ui/GUIScreenManager.h"

void StartGame()
{
    auto* camera = Instantiate(CameraController::MakeTemplate())->Get<CameraController>();
    auto* game = Instantiate(GameManager::MakeTemplate())->Get<GameManager>();
    game->SetCameraController(camera);
}

void StartDuel(CharacterNameType player, CharacterNameType opponent, GameType type, LocationType location)
{
    GameManager* game = GameManager::Instance();
    LevelsManager* levels = Managers::Instance()->CachedLevelsManager();
    Managers::Instance()->CachedGUIScreenManager()->HideCurrentScreen(true);
    if (levels->CurrentLevel())
        game->StopGame();

    levels->ObjectsSpawner()->SetFirstSelectedCharacter(player);
    levels->ObjectsSpawner()->SetSecondSelectedCharacter(opponent);
    if (location != LocationType::None)
        Managers::Instance()->CachedLocationsManager()->SetCurrentLocation(location);
    game->SetCurrentGameType(type);
    game->StartGame();
}

void StartNextDuel()
{
    ObjectsSpawner* spawner = Managers::Instance()->CachedLevelsManager()->ObjectsSpawner();
    const CharacterNameType player = spawner->FirstSelectedCharacterNameType();
    std::vector<CharacterNameType> opponents = spawner->CharactersNameTypes();
    std::erase(opponents, player);
    std::erase(opponents, spawner->SecondSelectedCharacterNameType());
    StartDuel(player, Random::Game.Pick(opponents));
}
