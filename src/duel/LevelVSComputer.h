#pragma once

#include "duel/Level.h"
#include "session/PauseHold.h"

class GUIPopup;

// A duel whose second fighter is played by the computer.
class LevelVSComputer : public Level
{
public:
    static SceneObject* MakeTemplate();

    void Init(ObjectsSpawner* spawner, CameraController* camera) override;
    void NextTurn(bool switchViveze) override;
    void EnableDragging() override;
    void WeaponShoot(WeaponGeneral* weapon, Character* shooter) override;
    Routine EnemyShooting(); // aims at once, then throws
    WeaponType CurrentWeaponType() override;
    bool OfferRevive(const Character* fallen) override;
    bool ShowRevivePopup(); // false: nothing was shown
    bool OfferSecondFatalityChance() override;

    // Reactions to hits
    bool IsShotMissed(ICollidable*) override { return false; } // NextTurn counts the misses
    void HeadWasShot(const CharacterBase* struck) override;
    void BodyPartWasHit(const CharacterBase* struck, int32_t bodyPartsType) override;
    void DamageWasApplied(const CharacterBase* struck) override;
    void HealthWasLost(const CharacterBase* loser, float lost) override;
    void ResetShotSettings();

    bool IsPlayerNew() const override;
    bool IsHintAtFullForce() const override;

    static void RecordWin(::CharacterNameType loser); // in statistics and achievements

protected:
    void OfferBullseye() override;
    void RecordEnd(const Character* loser) override;

private:
    Routine PlayEnemyTurn();
    void RevivePopup_OnPopupHide(GUIPopup* popup);

    int32_t playerHealthPercentForLoseInEasyMatches = 60; // at or below this, the computer aims to miss a new player

    bool hasNotHitYet = false; // true: the player has thrown in this turn, without a hit so far
    PauseHold pause; // while the player decides on an offer

    REFLECT(LevelVSComputer, playerHealthPercentForLoseInEasyMatches)
};
