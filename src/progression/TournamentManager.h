#pragma once

#include "core/Json.h"
#include "core/SingletonComponent.h"
#include "duel/FloorSettings.h"
#include "fighters/Character.h"

ENUM(TournamentDifficultType, None = 0, Easy = 1, Medium = 2, Hard = 3)

// The settings of one difficulty. Both fighters' health is multiplied by healthIncreaseCoeff after each victory.
struct TournamentSettings
{
    TournamentDifficultType difficultType{};
    std::vector<FloorSettings> floorSettings{{}};
    int32_t easyEnemiesCount = 0, mediumEnemiesCount = 0, hardEnemiesCount = 0, bossEnemiesCount = 0;
    float health = 100, healthIncreaseCoeff = 1;

    int32_t CharactersCount() const
    {
        return easyEnemiesCount + mediumEnemiesCount + hardEnemiesCount + bossEnemiesCount;
    }

    REFLECT_IN_SOURCE(TournamentSettings)
};

// A tournament as it is stored. Characters are CharacterNameType numbers; older versions stored product IDs.
struct TournamentDescription
{
    TournamentSettings settings;
    std::vector<JsonValue> enemiesID; // in the order in which the player meets them
    int32_t currentEnemyNumber = 0;   // number of opponents beaten
    JsonValue playerCharacterID;
    bool canBeContinued = false; // from the menu

    REFLECT(TournamentDescription, settings, enemiesID, currentEnemyNumber, playerCharacterID, canBeContinued)
};

// Runs a tournament, a series of duels: its opponents, their strength, and how far the player has come.
class TournamentManager : public SingletonComponent<TournamentManager>
{
public:
    void OnFirstFrame() override;

    void GenerateTournament(TournamentDifficultType difficult, CharacterNameType currentCharacter);
    bool LoadTournament(); // true if the stored tournament can be continued
    void SaveTournament();
    void ResetTournament();

    void StartTournamentLevel();
    void EndTournamentLevel(bool isWin);
    void SetCanBeContinued(bool value);

    // Let the player continue the tournament later, even after a lost duel
    void KeepTournament();     // without payment, for example after a video
    bool KeepTournamentForGems(); // pays gems for it; false if they don't suffice

    // After the final duel was won
    bool IsTournamentSuccessfullyEnded() const;
    // Gives the reward and ends the tournament; later calls do nothing. The chest of a hard tournament is paid later,
    // by RouletteManager::ClaimReward.
    void ClaimReward();
    bool HasChest() const { return DifficultType() == TournamentDifficultType::Hard; }
    void TournamentFinished();

    const TournamentDescription& CurrentTournament() const { return currentTournament; }
    TournamentDifficultType DifficultType() const { return currentTournament.settings.difficultType; }
    const std::vector<::FloorSettings>& FloorSettings() const { return currentTournament.settings.floorSettings; }
    const std::vector<CharacterNameType>& Enemies();
    CharacterNameType PlayerCharacter();
    CharacterNameType EnemyCharacter(); // None if all are beaten
    float CurrentEnemyHealth() const; // the player has the same health
    const std::vector<HittingPobability>& CurrentEnemyHittingProbability();
    float HittingOffset() const;
    float HittingOffsetProbability() const;

    bool IsMediumTournamentUnlocked() const;
    bool IsHardTournamentUnlocked() const;
    std::string TournamentCoinsAward(TournamentDifficultType difficult) const; // for example "+3000"

    const std::vector<CharacterNameType>& EasyCharacters() const { return easyEnemies; }
    const std::vector<CharacterNameType>& MediumCharacters() const { return mediumEnemies; }
    const std::vector<CharacterNameType>& HardCharacters() const { return hardEnemies; }
    const std::vector<CharacterNameType>& BossCharacters() const { return bossEnemies; }

private:
    void PayUnclaimedReward(); // including the chest
    void DrawEnemies(const std::vector<CharacterNameType>& list, int32_t count);

    std::vector<CharacterNameType> easyEnemies, mediumEnemies, hardEnemies, bossEnemies;
    std::vector<HittingPobability> easyEnemiesHittingProbability, mediumEnemiesHittingProbability,
        hardEnemiesHittingProbability, bossEnemiesHittingProbability;
    std::vector<TournamentSettings> availableTournamentSettings;
    float mediumTournamentHittingOffset = 0, mediumTournamentHittingOffsetProbability = 0;
    float hardTournamentHittingOffset = 0, hardTournamentHittingOffsetProbability = 0;
    int32_t easyWinsForMediumUnlock = 1, mediumWinsForHardUnlock = 1;

    TournamentDescription currentTournament;
    std::vector<CharacterNameType> enemies; // read from currentTournament
    CharacterNameType playerCharacter{};

    REFLECT_IN_SOURCE(TournamentManager)
};
