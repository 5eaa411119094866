#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"
#include "platform/telemetry/KestromIds.h"

enum class GameType : int32_t;
class CameraController;

// Starts the game, drives the match and the camera, and owns the pause.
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
    static bool IsMatchFinished(); // only its result is still to come: nothing pauses it any more
    void StartMenu(); // once there is a scene to play in
    virtual void StartTutorialMatch();
    void TrackGameEnd(const KestromIds::MatchEndReason* reason = nullptr); // none: won or lost
    void ForceResourcesUnload(float delay); // pictures that nobody shows; at once if it is below 0

    bool IsTapToStartScreenExist() const { return isTapToStartScreenExist; } // the player isn't in yet

    bool IsGamePaused() const { return pauseHolds > 0; } // all scaled time stands
    void SetIsGamePaused(bool value); // the player's own pause; whatever else needs one takes a PauseHold
    void PauseHoldsChangeCount(int32_t change); // by PauseHold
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

    // Template values
    Ref<::CameraController> cameraController;
    std::vector<Ref<SceneObject>> managers; // templates, brought up in this order
    GameType defaultUnlockedGameType; // the duel against the computer
    int32_t vsHumanUnlockBorder = 15, birdsHuntUnlockBorder = 7, appleShootUnlockBorder = 10;
    int32_t tournamentUnlockBorder = 20, multiplayerUnlockBorder = 30;

    std::vector<Ref<SceneObject>> loadedManagers;
    bool isGamePaused = true; // by the player, and until the first match: menus move meanwhile
    int32_t pauseHolds = 1;   // that one included
    bool isGameRunning = false, isTapToStartScreenExist = false;
    bool isStarting = false; // until its screen is there
    int64_t gameStartTime = 0; // local ticks
    double mLastDebugTime = 0; // when the camera's place was last logged
    GameType currentGameType{};

    REFLECT_IN_SOURCE(GameManager)
};
