/*
 * Creates the long-lived managers from templates and then runs the session: the menu or a tutorial
 * match, the start and end of matches, pausing, and the stepping of level and camera. StartGame
 * leads through two screen changes to the creation of the level, and StopGame records the result
 * before it removes that level. Pausing goes through one counter that the screens' own flag and
 * other holders share, and the clock's time scale follows it. Most methods reach the managers
 * through Instance(), so they rely on OnFirstFrame having created them.
 */
#include "session/GameManager.h"

#include "core/CustomGUI.h"
#include "core/CustomPlayerPrefs.h"
#include "core/DebugMenu.h"
#include "core/GameSettings.h"
#include "core/GameType.h"
#include "core/LocalisationManager.h"
#include "core/Scheduler.h"
#include "core/TouchManager.h"
#include "duel/CameraController.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/LocationsManager.h"
#include "duel/Mode.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/FieldAttribute.h"
#include "engine/Input.h"
#include "engine/Random.h"
#include "engine/Table.h"
#include "engine/Template.h"
#include "fighters/Character.h"
#include "online/CloudSaveManager.h"
#include "online/GameCenterManager.h"
#include "online/ICloudManager.h"
#include "online/InviteManager.h"
#include "online/MultiplayerManager.h"
#include "online/SubscribeManager.h"
#include "platform/AdvertisingManager.h"
#include "platform/CVAdsManager.h"
#include "platform/NotifyManager.h"
#include "platform/RemoteManager.h"
#include "platform/RewardVideoPanel.h"
#include "platform/consent/GDPRManager.h"
#include "platform/mediation/AdMobManager.h"
#include "platform/mediation/SuperSonicManager.h"
#include "platform/publisher/CorvanePrefabs.h"
#include "platform/publisher/CorvaneUtils.h"
#include "platform/publisher/TanglewickNewsfeed.h"
#include "platform/telemetry/AdjustManager.h"
#include "platform/telemetry/GameKestrom.h"
#include "progression/GiftManager.h"
#include "progression/MicroachievementsManager.h"
#include "progression/PlayerClock.h"
#include "progression/ProposalManager.h"
#include "progression/RouletteManager.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "progression/TournamentManager.h"
#include "render/EffectsManager.h"
#include "render/FlatUIManager.h"
#include "render/ResourceManager.h"
#include "screens/TapToStartScreen.h"
#include "screens/TutorialManager.h"
#include "session/Managers.h"
#include "session/NativeEventsWrapper.h"
#include "session/NxDebugManager.h"
#include "session/ObjectsSpawner.h"
#include "sound/AudioManager.h"
#include "sound/SoundsManager.h"
#include "ui/GUIOrientationManger.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"

REFLECT_FIELDS(GameManager, cameraController, managers, defaultUnlockedGameType, vsHumanUnlockBorder,
               birdsHuntUnlockBorder, appleShootUnlockBorder, tournamentUnlockBorder, multiplayerUnlockBorder)

static const EnumFlagsAttribute modes(TypeInfoOf<GameManager>(), {"defaultUnlockedGameType"});

// Makes one template object per type, in the order of the type arguments, because the fold over
// the comma runs from left to right. The null pointers only carry the type into the lambda and are
// never dereferenced.
template <class... Types>
static std::vector<Ref<SceneObject>> ManagerTemplates()
{
    std::vector<Ref<SceneObject>> templates;
    const auto add = [&templates]<class T>(const T*) {
        templates.push_back(SceneObject::CreateTemplate(ComponentType::Of<T>().name));
        // Read after the component is constructed, so that values from the record replace the
        // defaults set in the class.
        TableReader::ReadOwnRecord(Reflected(*templates.back()->template Add<T>()));
    };
    (add(static_cast<const Types*>(nullptr)), ...);
    return templates;
}

// Gives each fighter a collection of atlases: two for the weapon and two for each look that isn't
// empty, so four with one look and six with two.
static void ListFightersCollections(ResourceManager& resources)
{
    for (const Character::Summary& fighter : Character::Summaries())
    {
        const std::string weapon = std::to_string(static_cast<int32_t>(fighter.weapon));
        std::vector<std::string> atlases{"weapons/" + weapon, "weapon-icons/" + weapon};
        // The portrait's path keeps the look's part from the first slash on: "a/b" adds "a/b" and
        // "portraits/b". A look must contain a slash, since substr() throws when find() has found
        // none.
        for (const std::string& look : {fighter.look, fighter.otherLook})
            if (!look.empty())
                atlases.insert(atlases.end(), {look, "portraits" + look.substr(look.find('/'))});
        resources.charactersSpriteCollections.push_back({fighter.characterNameType, std::move(atlases)});
    }
}

// Set here and not in the class, because the header only declares GameType and doesn't know its
// values.
GameManager::GameManager() : defaultUnlockedGameType(GameType::VSComputer) {}

SceneObject* GameManager::MakeTemplate()
{
    auto* manager = SceneObject::CreateTemplate("GameManager")->Add<GameManager>();
    TableReader::ReadOwnRecord(Reflected(*manager));
    // The managers are created, and called in each frame, in this order. Each may use earlier ones while it is created.
    manager->managers =
        ManagerTemplates<GameSettings, Managers, Scheduler, LocalisationManager, StatisticsManager, ShopManager,
                         ProposalManager, MicroachievementsManager, TournamentManager, RouletteManager, GiftManager,
                         RemoteManager, NotifyManager, MultiplayerManager, TouchManager, SoundsManager, AudioManager,
                         EffectsManager, GUIOrientationManger, GUIScreenManager, GUIPopupManager, TutorialManager,
                         LocationsManager, LevelsManager, ResourceManager, FlatUIManager, CVAdsManager,
                         AdvertisingManager, AdMobManager, SuperSonicManager, NativeEventsWrapper, CustomGUI, DebugMenu,
                         NxDebugManager>();
    // The fighters' lists go into the template, so the ResourceManager already has them when it is
    // instantiated. It is found by its component, so its place in the list above doesn't matter
    // here.
    for (const SceneObject* made : manager->managers)
        if (auto* resources = made->Get<ResourceManager>())
            ListFightersCollections(*resources);
    return manager->Owner();
}

::CameraController* GameManager::CameraController() const { return cameraController; }
// The leading :: is needed, since inside this class the plain name means the method. Until a
// camera is set, StartMenu and OnFixedStep return at once.
void GameManager::SetCameraController(::CameraController* camera) { cameraController = camera; }

// Instantiates the templates one after the other as children of this object. A later manager can
// therefore find the earlier ones while it is created.
void GameManager::BringUp(std::vector<Ref<SceneObject>> templates)
{
    for (const Ref<SceneObject>& manager : templates)
        loadedManagers.push_back(Instantiate(manager, GetTransform()));
}

void GameManager::OnEnable()
{
    ListenWhileEnabled(TapToStartScreen::OnLoaderRemoved, &GameManager::TapToStartScreen_OnLoaderRemoved);
    ListenWhileEnabled(CloudSaveManager::OnSaveLoaded, &GameManager::CloudSaveManager_OnSaveLoaded);
}

void GameManager::OnFirstFrame()
{
    // The exchange leaves the member empty, so the templates are used only once.
    BringUp(std::exchange(managers, {}));

    StatisticsManager* statistics = StatisticsManager::Instance();
    // Counted before the unlock check, so that the check already sees the new session.
    statistics->SetTotalSeesionCount(statistics->TotalSeesionCount() + 1);
    statistics->CheckUnlockGameModes();
    // These groups come after the main managers and the updated statistics, and the online
    // managers come last.
    BringUp(ManagerTemplates<AdjustManager, GDPRManager>());
    BringUp({CorvanePrefabs::Instance()->corvaneManagers});
    BringUp(ManagerTemplates<GameCenterManager, CloudSaveManager, ICloudManager, InviteManager, SubscribeManager>());

    // With the tutorial matches still ahead, no menu opens here. TapToStartScreen_OnLoaderRemoved
    // starts the match once the loader has gone.
    if (TutorialManager::Instance()->IsTutorialMatchesEnded())
        StartMenu();
    isTapToStartScreenExist = true;
    OnGameDownload();
    AllowNewOffers();
}

void GameManager::TapToStartScreen_OnLoaderRemoved()
{
    // Asked again instead of remembered from OnFirstFrame, since a save loaded in between may have
    // ended the tutorial.
    if (!TutorialManager::Instance()->IsTutorialMatchesEnded())
        StartTutorialMatch();
    isTapToStartScreenExist = false;
}

// Makes the daily offers available again, at the first start after the player has opened his first chest.
void GameManager::AllowNewOffers()
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    // Before the first chest the mark stays unset, so a later start tries again. Once it is set,
    // the offers aren't reopened here.
    if (statistics->OpenedChestsCount() == 0 || statistics->NewAdsAdded())
        return;
    statistics->SetNewAdsAdded(true);
    ProposalManager::OpenDailyOffers();
}

// ---- The session ----

void GameManager::StartMenu()
{
    if (!cameraController)
        return;
    StatisticsManager::Instance()->ResetStatistics();
    GUIScreenManager::Instance()->ShowScreen(GUIScreenType::Main);
}

// Only chooses the two fighters and shows the Versus screen. The level isn't created until
// StartGame is called.
void GameManager::StartTutorialMatch()
{
    CustomDebug::Log("======>GameManager::StartTutorialMatch");
    StatisticsManager* statistics = StatisticsManager::Instance();
    ShopManager* shop = ShopManager::Instance();
    statistics->ResetStatistics();
    currentGameType = GameType::VSComputer;

    // No opened chest gives "robinhood", one or more give "quillabent".
    const ShopItemCharacter* pupil =
        shop->GetShopItemCharacter(statistics->OpenedChestsCount() > 0 ? "quillabent" : "robinhood");
    std::vector<ShopItemCharacter*> opponents = shop->EasyCharacters();
    // Keeps the player from meeting his own fighter. At least one other easy character must
    // remain, because the pick is dereferenced at once. The list is a local copy, so the shop's
    // own list isn't changed.
    std::erase(opponents, pupil);
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    spawner->SetFirstSelectedCharacter(pupil->BaseNameType());
    spawner->SetSecondSelectedCharacter(Random::Game.Pick(opponents)->BaseNameType());
    GUIScreenManager::Instance()->ShowScreen(GUIScreenType::Versus);
}

// Returns before the match exists. The current screen is hidden first, then showGame shows the
// Game screen, and createLevel runs at the end of that.
void GameManager::StartGame()
{
    if (std::exchange(isStarting, true))
        return; // the match that is already starting will use the latest selection
    // Taken at the request, so the length that TrackGameEnd reports includes the screen changes.
    gameStartTime = Clock::NowLocal();
    StatisticsManager::Instance()->ResetStatistics();

    const auto createLevel = [self = Ref(this)](GUIControl*) {
        // From here on a new request is accepted again.
        self->isStarting = false;
        // Set before the pause is lifted, so that listeners to OnGamePause already find the match
        // marked as running. In the first match, the next line releases the hold that has existed
        // since construction.
        self->isGameRunning = true;
        self->SetIsGamePaused(false);
        LevelsManager::Instance()->CreateLevel(self->currentGameType, self->cameraController);
        // Comes last, so that listeners find the level created.
        OnGameStart();
    };
    const auto showGame = [createLevel](GUIControl*) {
        GUIScreenManager::Instance()->ShowScreen(GUIScreenType::Game, createLevel, true);
    };
    GUIScreenManager::Instance()->HideCurrentScreen(true, showGame, true);
}

// May run more than once for the same match, for example when the game goes to the background and
// again in StopGame. Without a level it does nothing.
static void RecordFinishedMatch()
{
    if (Level* level = LevelsManager::Instance()->CurrentLevel())
        level->RecordIfFinished();
}

void GameManager::StopGame()
{
    // Must come before the cloud save, which should include the result, and before RemoveLevel,
    // which takes away the level that is asked for it. The pause state is left alone: after a stop
    // from the pause screen, the hold lasts until the next match starts.
    RecordFinishedMatch();
    isGameRunning = false;
    CloudSaveManager::Instance()->SaveToCloud();
    LevelsManager::Instance()->RemoveLevel();
    OnGameStop();
}

void GameManager::TrackGameEnd(const KestromIds::MatchEndReason* reason)
{
    using namespace KestromIds;
    // The report needs the level, so a call after StopGame sends nothing.
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (!level)
        return;
    std::string fighter;
    bool isLost = false;
    // Against a second player on the same side of the screen or not, no fighter is named and no
    // loss is looked up.
    if (Mode::Of(currentGameType).opponent != Opponent::SecondPlayer)
    {
        ObjectsSpawner* spawner = ObjectsSpawner::Instance();
        if (const ShopItemCharacter* item = spawner->GetShopItemCharacter(spawner->FirstSelectedCharacterNameType()))
            fighter = item->GetCharacterID();
        isLost = !reason && level->HasPlayerLost(level->LostCharacter());
    }
    // A given reason takes precedence. Without one, the level decides between LOST and WON.
    const MatchEndReason& end = reason ? *reason : isLost ? MatchEndReason::LOST : MatchEndReason::WON;
    GameKestrom::Instance()->TrackMatchEnd(
        GameMode::GameTypeToGameMode(currentGameType, TournamentManager::Instance()->DifficultType()),
        static_cast<int32_t>((Clock::NowLocal() - gameStartTime) / PlayerClock::second), fighter,
        isLost ? MatchResult::LOST : MatchResult::WON, end);
}

void GameManager::ForceResourcesUnload(float delay)
{
    ResourceManager::Instance()->UnloadUnusedSpriteCollections(delay);
}

void GameManager::SetIsGamePaused(bool value)
{
    // Setting the same value twice changes nothing, so this flag never adds more than one hold,
    // however often a screen calls it.
    if (std::exchange(isGamePaused, value) != value)
        PauseHoldsChangeCount(value ? +1 : -1);
}

// Acts only when the count crosses between zero and one. From 1 to 2 the game just stays paused;
// from 1 to 0 time runs again and OnGamePause(false) is sent. Each +1 needs its own -1, or the
// game stays paused.
void GameManager::PauseHoldsChangeCount(int32_t change)
{
    const bool wasPaused = IsGamePaused();
    pauseHolds += change;
    if (IsGamePaused() == wasPaused)
        return;
    // Set before the event, so that listeners already see the new time scale.
    Clock::SetTimeScale(IsGamePaused() ? 0 : 1);
    OnGamePause(IsGamePaused());
}

// ---- The frame ----

void GameManager::OnFrame()
{
    FlatUIManager::Instance()->UpdateTouches(); // first, since it claims the touches on the interface
    // While paused, only the interface gets touches. The back key below still works then, because
    // the pause screen needs it too.
    if (!IsGamePaused())
        TouchManager::UpdateTouches();
    if (Input::WasKeyPressed(Key::Escape))
        HandleBackKey();
}

// The back key goes to whatever lies on top.
void GameManager::HandleBackKey()
{
    // Exactly one receiver gets the key, and the order of the tests is the order of the layers:
    // loader, video, newsfeed, popup, screen. The screen gets it only while the interface accepts
    // touches.
    const GUIScreenManager* screens = GUIScreenManager::Instance();
    if (auto* loader = screens->Owner()->GetInChildren<TapToStartScreen>())
        loader->BackButtonPressed();
    else if (auto* video = screens->Owner()->GetInChildren<RewardVideoPanel>())
        video->BackButtonPressed();
    else if (TanglewickNewsfeed* news = TanglewickNewsfeed::Instance(); news && news->IsShowingNewsfeed())
        news->DismissBoard();
    else if (GUIControl* popup = GUIPopupManager::Instance()->ActivePopup())
        popup->BackButtonPressed();
    else if (GUIControl* screen = screens->CurrentActiveScreen();
             screen && FlatUIManager::Instance()->IsEnabledInputTouches())
        screen->BackButtonPressed();
}

bool GameManager::IsMatchFinished()
{
    // Without a level there is no finished match, so the answer is false.
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    return level && level->IsDecided();
}

void GameManager::PauseMatch()
{
    GUIPopupManager* popups = GUIPopupManager::Instance();
    const GUIScreenType shown = GUIScreenManager::Instance()->ActiveScreen();
    const bool isCountedIn = popups->ActivePopup() && popups->ActivePopup()->TypePopup() == PopupType::Timer;
    // During the countdown the match may still be held, so IsGameRunning() alone would miss it. On
    // the pause screen, an offline match is already held and nothing is left to do. On other
    // screens this is false.
    const bool goesOn = shown == GUIScreenType::Game
                            ? IsGameRunning() || isCountedIn
                            : IsGameRunning() && shown == GUIScreenType::Pause; // online matches run on behind it
    // OnFixedStep calls this again and again in the background. Once the match is paused or
    // stopped, those calls end here.
    if (!goesOn || IsMatchFinished())
        return;

    if (isCountedIn)
        popups->ActivePopup()->HideImmediately(); // the end of the countdown would resume the match
    if (Mode::Of(currentGameType).IsOnline()) // the opponent doesn't wait, so the match ends
    {
        StopGame();
        StartMenu();
        return;
    }
    // Has no effect if the flag is already set, as it can be during a countdown.
    SetIsGamePaused(true);
    GUIScreenManager::Instance()->HideCurrentAndShow(GUIScreenType::Pause, false);
}

// So that the log shows where the camera was when something went wrong.
void GameManager::LogCamera()
{
    constexpr double interval = 5; // seconds
    // Logs at the first step more than five seconds after the last entry: after one at 12.0, the
    // next comes once the clock has passed 17.0.
    if (Clock::Time() - mLastDebugTime <= interval)
        return;
    mLastDebugTime = Clock::Time();
    // Relies on OnFixedStep having checked that there is a camera.
    const Vector3 place = cameraController->GetTransform()->Position();
    CustomDebug::LogFormat("Camera: {0}, {1}, {2}",
                           {std::to_string(place.x), std::to_string(place.y), std::to_string(place.z)});
}

void GameManager::OnFixedStep()
{
    if (!cameraController)
        return;
    LogCamera();
    if (Application::IsInBackground()) // a match may start or resume in the background, for example after a video
        PauseMatch();
    // Must be asked after PauseMatch, which may just have paused the match, so that the level
    // doesn't take another step.
    if (IsGamePaused())
        return;
    // The level moves first, so the camera works with the positions of this step and not of the
    // last one.
    LevelsManager::Instance()->UpdateLevel(Clock::fixedStep);
    cameraController->UpdateCameraController(Clock::fixedStep);
}

// Unlike the level, the location advances once per drawn frame, by that frame's own length.
void GameManager::OnAfterFrame()
{
    if (!IsGamePaused())
        LevelsManager::Instance()->UpdateLevelLocation(Clock::DeltaTime());
}

// ---- The program ----

void GameManager::OnApplicationPause(bool isPaused)
{
    // Coming back changes nothing: a paused match waits on the pause screen until the player
    // resumes it.
    if (!isPaused)
        return;
    // Recorded before the save, so that the result is among the values written.
    RecordFinishedMatch();
    CustomPlayerPrefs::SaveNow(); // the system may end a game that is in the background
    PauseMatch();
}

void GameManager::OnApplicationQuit()
{
    // False while paused, so quitting from the pause screen sends no report.
    if (IsGameRunning())
        TrackGameEnd(&KestromIds::MatchEndReason::LEFT);
    RecordFinishedMatch();
    CustomPlayerPrefs::SaveNow();
}

// Interrupts a running match if, with the loaded progress, the tutorial matches are over.
void GameManager::CloudSaveManager_OnSaveLoaded()
{
    TutorialManager* lessons = TutorialManager::Instance();
    // Kept in a variable because the calls below pause the match, while the toast and the menu
    // still depend on how things stood before.
    const bool isMatchInterrupted = IsGameRunning() && lessons->IsTutorialMatchesEnded();
    if (isMatchInterrupted)
    {
        lessons->ForceTutorialDone();
        // Takes the same path as going to the background: record, save, pause.
        OnApplicationPause(true);
    }
    CorvaneUtils::SendToast(LocalisationManager::GetTextByKey(isMatchInterrupted ? "ui.toast.save.loaded"
                                                                                 : "ui.toast.save.loaded.tutorial"));
    const GUIScreenManager* screens = GUIScreenManager::Instance();
    // Opens the menu only if no screen is shown or on its way, so a running tutorial match or an
    // open screen isn't replaced.
    if (!isMatchInterrupted && screens->ActiveScreen() == GUIScreenType::None && !screens->IsSwitching())
        StartMenu();
}
