#pragma once

#include "core/WeaponType.h"
#include "ui/GUIScreen.h"
#include "ui/ProgressBar.h"

class Banner;
class DistanceMark;
class DraggerGizmos;
class HealthPanel;
class Level;
class TouchInfo;
class TurnTimer;

// The in-match screen: both fighters' health, whose turn it is, what has just been decided, the aiming readout and the
// distance mark.
class GameScreen : public GUIScreen, public BarInterruption
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void Arrange(Vector2 viewSize) override;
    void BackButtonPressed() override;

    bool IsTouchOnGameField(TouchInfo* touch); // no button is in the way
    void SetFirstPlayerHealthFill(float value, bool immediately);
    void SetSecondPlayerHealthFill(float value, bool immediately);
    void ShowFinishHim(bool isMan);

    // For modes and offers that are still to come
    void SetTurnTimerFill(float /*value*/, bool /*immediately*/) {}
    void ShowFennelhopAnnouncer() {}
    void SetFirstWeapon(WeaponType) {}
    void UpdateAppleMisses(int32_t /*misses*/) {}

    ::TurnTimer* TurnTimer(); // made on first use
    ::DistanceMark* DistanceMark() const { return distanceMark; }
    ::DraggerGizmos* DraggerGizmos() const { return draggerGizmos; }

private:
    void ShowFighters();
    void Level_OnPlayerChanged(int32_t player);

    // Template values
    Ref<HealthPanel> firstPlayer, secondPlayer;
    Ref<Banner> banner, turnBanner;
    Ref<::DistanceMark> distanceMark;
    Ref<::DraggerGizmos> draggerGizmos;

    Ref<::TurnTimer> turnTimer;
    bool hasTurnBegun = false, isKnockoutShown = false;

    REFLECT(GameScreen, firstPlayer, secondPlayer, banner, turnBanner, distanceMark, draggerGizmos)
};
