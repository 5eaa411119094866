#include "session/GameManager.h"

#include "core/CustomGUI.h"
#include "core/CustomPlayerPrefs.h"
#include "core/DebugMenu.h"
#include "core/GameSettings.h"
#include "core/LocalisationManager.h"
#include "core/Scheduler.h"
#include "core/TouchManager.h"
#include "duel/CameraController.h"
#include "duel/LevelsManager.h"
#include "duel/LocationsManager.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Random.h"
#include "engine/Table.h"
#include "engine/Template.h"
#include "platform/AdvertisingManager.h"
#include "platform/CVAdsManager.h"
#include "platform/TanglewickNewsfeed.h"
#include "progression/MicroachievementsManager.h"
#include "progression/ProposalManager.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "render/EffectsManager.h"
#include "render/FlatUIManager.h"
#include "render/ResourceManager.h"
#include "session/Managers.h"
#include "session/NxDebugManager.h"
#include "session/ObjectsSpawner.h"
#include "sound/AudioManager.h"
#include "sound/SoundsManager.h"
#include "ui/GUIOrientationManger.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"
#include "ui/TutorialManager.h"

template <class... Types>
static std::vector<Ref<SceneObject>> ManagerTemplates()
{
    std::vector<Ref<SceneObject>> templates;
    const auto add = [&templates]<class T>(const T*) {
        templates.push_back(SceneObject::CreateTemplate(ComponentType::Of<T>().name));
        TableReader::ReadOwnRecord(Reflected(*templates.back()->template Add<T>()));
    };
    (add(static_cast<const Types*>(nullptr)), ...);
    return templates;
}

SceneObject* GameManager::MakeTemplate()
{
    auto* manager = SceneObject::CreateTemplate("GameManager")->Add<GameManager>();
    TableReader::ReadOwnRecord(Reflected(*manager));
    // In this order they are called in every frame. Each may use those before it while it is created.
    manager->managers =
        ManagerTemplates<GameSettings, Managers, Scheduler, LocalisationManager, StatisticsManager, ShopManager,
                         ProposalManager, MicroachievementsManager, TouchManager, SoundsManager, AudioManager,
                         EffectsManager, GUIOrientationManger, GUIScreenManager, GUIPopupManager, TutorialManager,
                         LocationsManager, LevelsManager, TanglewickNewsfeed, FlatUIManager, CVAdsManager,
                         AdvertisingManager, CustomGUI, DebugMenu, NxDebugManager>();
    return manager->Owner();
}

::CameraController* GameManager::CameraController() const { return cameraController; }
void GameManager::SetCameraController(::CameraController* camera) { cameraController = camera; }

void GameManager::OnFirstFrame()
{
    isGamePaused = true; // until the first match; menus move meanwhile
    for (const Ref<SceneObject>& manager : std::exchange(managers, {}))
        loadedManagers.push_back(Instantiate(manager, GetTransform()));

    StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    statistics->SetTotalSeesionCount(statistics->TotalSeesionCount() + 1);
    statistics->CheckUnlockGameModes();

    if (Managers::Instance()->CachedTutorialManager()->IsTutorialMatchesEnded())
        StartMenu();
    OnGameDownload();
    AllowNewOffers();
}

// Offers that came with an update are open to players of older versions at once.
void GameManager::AllowNewOffers()
{
    constexpr int64_t day = 864'000'000'000; // ticks
    const std::string doneKey = "new_ads_added";
    if (Managers::Instance()->CachedStatisticsManager()->OpenedChestsCount() == 0 ||
        CustomPlayerPrefs::GetBool(doneKey))
        return;
    CustomPlayerPrefs::SetBool(doneKey, true);
    for (const char* key : {"last_super_gift_date", "last_roulette_played_day", "last_free_chest_accelerator"})
        CustomPlayerPrefs::SetDateTime(key, Clock::NowLocal() - day);
}

// The session

void GameManager::StartMenu()
{
    if (!cameraController)
        return;
    Managers::Instance()->CachedStatisticsManager()->ResetStatistics();
    Managers::Instance()->CachedGUIScreenManager()->ShowScreen(GUIScreenType::Main);
}

void GameManager::StartTutorialMatch()
{
    constexpr CharacterNameType pupil = CharacterNameType::RobinHood;
    CustomDebug::Log("======>GameManager::StartTutorialMatch");
    currentGameType = GameType::VSComputer;

    ObjectsSpawner* spawner = Managers::Instance()->CachedLevelsManager()->ObjectsSpawner();
    std::vector<CharacterNameType> opponents = spawner->CharactersNameTypes();
    std::erase(opponents, pupil);
    spawner->SetFirstSelectedCharacter(pupil);
    spawner->SetSecondSelectedCharacter(Random::Game.Pick(opponents));
    StartGame();
}

void GameManager::StartGame()
{
    isGameRunning = true;
    Managers::Instance()->CachedStatisticsManager()->ResetStatistics();

    const auto createLevel = [self = Ref(this)](GUIControl*) {
        self->SetIsGamePaused(false);
        Managers::Instance()->CachedLevelsManager()->CreateLevel(self->currentGameType, self->cameraController);
        OnGameStart();
    };
    const auto showGame = [createLevel](GUIControl*) {
        Managers::Instance()->CachedGUIScreenManager()->ShowScreen(GUIScreenType::Game, createLevel, true);
    };
    Managers::Instance()->CachedGUIScreenManager()->HideCurrentScreen(true, showGame, true);
}

void GameManager::StopGame()
{
    isGameRunning = false;
    Managers::Instance()->CachedLevelsManager()->RemoveLevel();
    OnGameStop();
}

void GameManager::SetIsGamePaused(bool value)
{
    if (isGamePaused == value)
        return;
    isGamePaused = value;
    Clock::SetTimeScale(isGamePaused ? 0 : 1);
    OnGamePause(isGamePaused);
}

// The frame

void GameManager::OnFrame()
{
    if (!isGamePaused)
        TouchManager::UpdateTouches();
    if (Input::WasKeyPressed(Key::Escape))
        HandleBackKey();
}

void GameManager::HandleBackKey()
{
    if (GUIControl* screen = Managers::Instance()->CachedGUIScreenManager()->CurrentActiveScreen())
        screen->BackButtonPressed();
}

void GameManager::PauseMatch()
{
    if (currentGameType == GameType::Multiplayer) // the opponent doesn't wait
    {
        StopGame();
        StartMenu();
        return;
    }
    SetIsGamePaused(true);
    Managers::Instance()->CachedGUIScreenManager()->HideCurrentAndShow(GUIScreenType::Pause);
}

void GameManager::OnFixedStep()
{
    if (isGamePaused || !cameraController)
        return;
    Managers::Instance()->CachedLevelsManager()->UpdateLevel(Clock::fixedStep);
    cameraController->UpdateCameraController(Clock::fixedStep);
}

void GameManager::OnAfterFrame()
{
    // In a pause too: the sky fills the view, which still blends between two steps and fits the window.
    Managers::Instance()->CachedLevelsManager()->UpdateLevelLocation(isGamePaused ? 0 : Clock::DeltaTime());
}

// The program

void GameManager::OnApplicationPause(bool isPaused)
{
    if (!isPaused)
        return;
    CustomPlayerPrefs::SaveNow(); // it may never come back
    const bool isMatchShown =
        Managers::Instance()->CachedGUIScreenManager()->ActiveScreen() == GUIScreenType::Game; // and not its result
    if (IsGameRunning() && isMatchShown)
        PauseMatch();
}

void GameManager::OnApplicationQuit() { CustomPlayerPrefs::SaveNow(); }
