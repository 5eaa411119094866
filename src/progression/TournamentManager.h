#pragma once

#include "core/Json.h"
#include "core/SingletonComponent.h"
#include "duel/FloorSettings.h"
#include "fighters/Character.h"

ENUM(TournamentDifficultType, None = 0, Easy = 1, Medium = 2, Hard = 3)

// One difficulty: how many opponents come from each list, and their health, which grows with each one beaten.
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

// A tournament as it is stored. Fighters are numbers; older versions stored their products' names.
struct TournamentDescription
{
    TournamentSettings settings;
    std::vector<JsonValue> enemiesID; // in the order of the ladder
    int32_t currentEnemyNumber = 0;   // so many are beaten
    JsonValue playerCharacterID;
    bool canBeContinued = false; // from the menu

    REFLECT(TournamentDescription, settings, enemiesID, currentEnemyNumber, playerCharacterID, canBeContinued)
};

// A ladder of duels: who stands on it, how strong they are, and how far the player has come.
class TournamentManager : public SingletonComponent<TournamentManager>
{
public:
    void OnFirstFrame() override;

    void GenerateTournament(TournamentDifficultType difficult, CharacterNameType currentCharacter);
    bool LoadTournament(); // true if there is one to go on with
    void SaveTournament();
    void ResetTournament();

    void StartTournamentLevel();
    void EndTournamentLevel(bool isWin);
    void SetCanBeContinued(bool value);

    // After a lost duel: the same opponent may be tried again
    void KeepTournament();     // for a video that was watched
    bool KeepTournamentForGems(); // pays for it; false without the gems

    // After the last won one
    bool IsTournamentSuccessfullyEnded() const;
    void ClaimReward(); // reports the achievement that pays, draws the chest that waits, and finishes; once
    bool HasChest() const { return DifficultType() == TournamentDifficultType::Hard; }
    void TournamentFinished();

    const TournamentDescription& CurrentTournament() const { return currentTournament; }
    TournamentDifficultType DifficultType() const { return currentTournament.settings.difficultType; }
    const std::vector<::FloorSettings>& FloorSettings() const { return currentTournament.settings.floorSettings; }
    const std::vector<CharacterNameType>& Enemies();
    CharacterNameType PlayerCharacter();
    CharacterNameType EnemyCharacter(); // None if all are beaten
    float CurrentEnemyHealth() const;   // and the player's
    const std::vector<HittingPobability>& CurrentEnemyHittingProbability();
    float HittingOffset() const;
    float HittingOffsetProbability() const;

    bool IsMediumTournamentUnlocked() const;
    bool IsHardTournamentUnlocked() const;
    std::string TournamentCoinsAward(TournamentDifficultType difficult) const; // "+1000"

    const std::vector<CharacterNameType>& EasyCharacters() const { return easyEnemies; }
    const std::vector<CharacterNameType>& MediumCharacters() const { return mediumEnemies; }
    const std::vector<CharacterNameType>& HardCharacters() const { return hardEnemies; }
    const std::vector<CharacterNameType>& BossCharacters() const { return bossEnemies; }

private:
    void PayUnclaimedReward(); // which nobody will see
    void DrawEnemies(const std::vector<CharacterNameType>& list, int32_t count);

    std::vector<CharacterNameType> easyEnemies, mediumEnemies, hardEnemies, bossEnemies;
    std::vector<HittingPobability> easyEnemiesHittingProbability, mediumEnemiesHittingProbability,
        hardEnemiesHittingProbability, bossEnemiesHittingProbability;
    std::vector<TournamentSettings> availableTournamentSettings;
    float mediumTournamentHittingOffset = 0, mediumTournamentHittingOffsetProbability = 0;
    float hardTournamentHittingOffset = 0, hardTournamentHittingOffsetProbability = 0;
    int32_t easyWinsForMediumUnlock = 1, mediumWinsForHardUnlock = 1;

    TournamentDescription currentTournament;
    std::vector<CharacterNameType> enemies; // read from the description
    CharacterNameType playerCharacter{};

    REFLECT_IN_SOURCE(TournamentManager)
};
