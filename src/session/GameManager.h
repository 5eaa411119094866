#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"
#include "platform/telemetry/KestromIds.h"

enum class GameType : int32_t;
class CameraController;

// Creates the other managers, and starts, pauses and updates the matches.
class GameManager : public SingletonComponent<GameManager>
{
public:
    static inline Event<> OnGameStart, OnGameStop, OnGameDownload;
    static inline Event<bool> OnGamePause;
    static constexpr bool IsIPhoneX = false;

    GameManager();
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnAfterFrame() override;
    void OnApplicationPause(bool isPaused) override;
    void OnApplicationQuit() override;

    void StartGame();
    void RestartGame() { StartGame(); }
    void StopGame();
    static bool IsMatchFinished(); // true once the match is decided; the player can't pause it any more
    void StartMenu(); // does nothing without a camera
    virtual void StartTutorialMatch();
    void TrackGameEnd(const KestromIds::MatchEndReason* reason = nullptr); // none: the match was won or lost
    void ForceResourcesUnload(float delay); // unloads unused pictures after `delay` seconds; below 0: at once

    bool IsTapToStartScreenExist() const { return isTapToStartScreenExist; } // true until the start loader has gone

    bool IsGamePaused() const { return pauseHolds > 0; }
    void SetIsGamePaused(bool value); // for the screens; other code uses a PauseHold
    void PauseHoldsChangeCount(int32_t change); // public only for PauseHold
    bool IsGameRunning() const { return isGameRunning && !IsGamePaused(); }
    GameType CurrentGameType() const { return currentGameType; }
    void SetCurrentGameType(GameType type) { currentGameType = type; }
    ::CameraController* CameraController() const;
    void SetCameraController(::CameraController* camera);
    GameType DefaultUnlockedGameType() const { return defaultUnlockedGameType; }
    int32_t VSHumanUnlockBorder() const { return vsHumanUnlockBorder; }
    int32_t BirdsHuntUnlockBorder() const { return birdsHuntUnlockBorder; }
    int32_t AppleShootUnlockBorder() const { return appleShootUnlockBorder; }
    int32_t TournamentUnlockBorder() const { return tournamentUnlockBorder; }
    int32_t MultiplayerUnlockBorder() const { return multiplayerUnlockBorder; }

private:
    void BringUp(std::vector<Ref<SceneObject>> templates);
    void AllowNewOffers();
    void TapToStartScreen_OnLoaderRemoved();
    void CloudSaveManager_OnSaveLoaded();
    void HandleBackKey();
    void PauseMatch();
    void LogCamera();

    Ref<::CameraController> cameraController;

    // Template values
    std::vector<Ref<SceneObject>> managers; // templates, instantiated in this order
    GameType defaultUnlockedGameType; // the duel against the computer
    int32_t vsHumanUnlockBorder = 15, birdsHuntUnlockBorder = 7, appleShootUnlockBorder = 10;
    int32_t tournamentUnlockBorder = 20, multiplayerUnlockBorder = 30;

    std::vector<Ref<SceneObject>> loadedManagers;
    bool isGamePaused = true; // also true in the menu before the first match, although time runs there
    int32_t pauseHolds = 1;   // number of holds; isGamePaused counts as one
    bool isGameRunning = false, isTapToStartScreenExist = false;
    bool isStarting = false; // a match has been requested, but its screen isn't there yet
    int64_t gameStartTime = 0; // as given by Clock::NowLocal()
    double mLastDebugTime = 0; // when the camera's place was last logged
    GameType currentGameType{};

    REFLECT_IN_SOURCE(GameManager)
};
