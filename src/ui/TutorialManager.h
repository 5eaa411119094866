#pragma once

#include "core/CustomPlayerPrefs.h"
#include "core/SingletonComponent.h"
#include "core/TutorialType.h"
#include "core/WeaponType.h"

class WeaponGeneral;

// Teaches new players. There are no lessons yet; the first opponents are weaker all the same.
class TutorialManager : public SingletonComponent<TutorialManager>
{
public:
    void UpdateTutorialManager(float /*deltaTime*/) {}
    void ShowFirstTutorialAnimation(TutorialType) {}
    void WeaponShoot() {}
    void WeaponWasActivated(WeaponGeneral*) {}
    void WeaponWasDisabled(WeaponGeneral*) {}

    bool IsTutorialMatchesEnded() const { return true; }
    bool IsFreeChestsEnded() const { return CustomPlayerPrefs::GetInt("opened_chets") >= freeChestsCount; } // then keys
    bool IsVSCompTutorialFinished() const { return CustomPlayerPrefs::GetBool("is_vs_comp_tutorial_finished"); }
    bool IsVSCompTutorialInProgress() const { return false; }
    // Cleared by the first hit on the opponent: who can do that needs no more help with the aim.
    void SetIsVSCompTutorialInProgress(bool value)
    {
        if (!value && !IsVSCompTutorialFinished())
            CustomPlayerPrefs::SetBool("is_vs_comp_tutorial_finished", true);
    }
    bool IsAppleGameTutorialInProgress() const { return false; }
    bool IsBirdsGameTutorialInProgress() const { return false; }
    bool IsSwitchCharacterEnable() const { return true; }

    WeaponType TutorialWeaponDuel() const { return tutorialWeaponDuel; }
    WeaponType TutorialWeaponApple() const { return tutorialWeaponApple; }
    WeaponType TutorialWeaponBirds() const { return tutorialWeaponBirds; }
    int32_t WinsToDisableEasyMatches() const { return winsToDisableEasyMatches; }
    int32_t MatchesWithLowHealthEnemies() const { return matchesWithLowHealthEnemies; }
    float LowHealthEnemiesCoeff() const { return lowHealthEnemiesCoeff; }

    int32_t MatchesForCoinsReminder() const { return CustomPlayerPrefs::GetInt("matches_for_coins_reminder"); }
    void SetMatchesForCoinsReminder(int32_t matches)
    {
        CustomPlayerPrefs::SetInt("matches_for_coins_reminder", matches);
    }

private:
    WeaponType tutorialWeaponDuel = WeaponType::Arrow, tutorialWeaponApple = WeaponType::Arrow,
               tutorialWeaponBirds = WeaponType::Arrow;
    int32_t freeChestsCount = 3;
    int32_t winsToDisableEasyMatches = 0;
    int32_t matchesWithLowHealthEnemies = 2;
    float lowHealthEnemiesCoeff = 0.9f;

    REFLECT(TutorialManager, tutorialWeaponDuel, tutorialWeaponApple, tutorialWeaponBirds, freeChestsCount,
            winsToDisableEasyMatches, matchesWithLowHealthEnemies, lowHealthEnemiesCoeff)
};
