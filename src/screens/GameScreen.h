#pragma once

#include "engine/Routine.h"
#include "ui/GUIScreen.h"
#include "ui/ProgressBar.h"

enum class WeaponType : int32_t;
class AchievementBanner;
class Banner;
class DistanceMark;
class DraggerGizmos;
class Emojis;
class FennelhopButton;
class FlatSprite;
class FlatTextMesh;
class GUIButton;
class HealthPanel;
class InterfaceParts;
class Level;
class MultiplayerNames;
class TouchInfo;
class TurnTimer;

// The in-match screen, with different parts for duels and hunts.
class GameScreen : public GUIScreen, public BarInterruption
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void Arrange(Vector2 viewSize) override;
    using GUIScreen::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void BackButtonPressed() override;

    bool IsTouchOnGameField(TouchInfo* touch); // false while this screen is hidden
    void SetFirstPlayerHealthFill(float value, bool immediately);
    void SetSecondPlayerHealthFill(float value, bool immediately);
    void ShowFinishHim(bool isMan);
    Transform* Layouter(bool isUpright) const; // parent for parts that are visible only in this kind of view

    // In the hunts
    void SetFirstWeapon(WeaponType type);
    void ShowWeapons(bool immediately);
    void UpdateAppleMisses(int32_t missCount);

    void PauseBrutalityEffects(bool isPaused);

    // Online
    void SetTurnTimerFill(float value, bool immediately);
    ::TurnTimer* TurnTimer(); // created on first use, like the next two
    ::Emojis* Emojis();
    ::MultiplayerNames* PlayerNamesForMultiplayer();

    // The studio's other game
    void ShowFennelhopButton();
    void ShowFennelhopAnnouncer();

    ::DistanceMark* DistanceMark() const { return distanceMark; }
    ::DraggerGizmos* DraggerGizmos() const { return draggerGizmos; }

private:
    static void AddHunts(InterfaceParts& ui, GameScreen* screen);

    void ShowFighters();
    void ShowLooks();
    void Level_OnPlayerChanged(int32_t player);
    void SayWhoseTurn(const Level& level, bool isFirst);
    void ShowBalances();
    void StatisticsManager_OnBalanceChanged(int32_t) { ShowBalances(); }
    void StatisticsManager_OnScoreChanged(int32_t score);
    void ShowRecord(int32_t score);
    void LevelTimer_OnTimerChanged(float time);
    void LevelTimer_OnTimeAdd();
    void FatalityBase_OnBrutalityShowed(float delay);
    void ShowAddedEffect(bool areCoins);
    Routine ShowBrutality();
    void CustomGUI_OnDebugGUI();

    // Template values
    Ref<HealthPanel> firstPlayer, secondPlayer;
    Ref<Banner> banner, turnBanner;
    Ref<::DistanceMark> distanceMark;
    Ref<::DraggerGizmos> draggerGizmos;
    Ref<AchievementBanner> achievements;
    Ref<GUIButton> pauseButton;
    Ref<FlatTextMesh> coinsLabel, gemsLabel, scoreLabel, recordLabel, timerLabel;
    Ref<SceneObject> verticalLayouter, horizontalLayouter;
    Ref<SceneObject> scoreRoot, typeBirdsRootObject, typeAppleRootObject, weaponSlot, timerIcon, timerHand;
    Ref<FlatSprite> scoreIcon, weaponFrame, weaponIcon;
    std::vector<Ref<SceneObject>> appleMisses;
    int32_t birdsTimerWarningBorder = 5; // seconds
    float fennelhopAnnouncerHideDelay = 5; // seconds

    Ref<::TurnTimer> turnTimer;
    Ref<::Emojis> emojis;
    Ref<::MultiplayerNames> playerNamesForMultiplayer;
    Ref<FennelhopButton> fennelhopButton, fennelhopAnnouncer;
    int32_t unsaidTurn = 0; // 1 or 2: the player whose turn must still be announced; 0: none
    bool hasTurnBegun = false, isKnockoutShown = false, isRecordBeaten = false;
    int32_t recordToBeat = 0; // the best score of earlier hunts
    int32_t timerSeconds = 0;
    Routine brutality;

    REFLECT(GameScreen, verticalLayouter, horizontalLayouter, firstPlayer, secondPlayer, banner, turnBanner,
            distanceMark, draggerGizmos, achievements, pauseButton, coinsLabel, gemsLabel, scoreLabel, recordLabel,
            timerLabel, scoreRoot, typeBirdsRootObject, typeAppleRootObject, weaponSlot, timerIcon, timerHand,
            scoreIcon, weaponFrame, weaponIcon, appleMisses, birdsTimerWarningBorder, fennelhopAnnouncerHideDelay)
};
