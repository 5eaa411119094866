/*
 * Draws a tournament's opponents, tracks how many are beaten, rewards the final victory and tells
 * how strong the current opponent is. GenerateTournament fills currentTournament and stores it,
 * StartTournamentLevel and EndTournamentLevel enclose each duel and store it again, and
 * ClaimReward ends the run. The record holds characters as ids; Enemies and PlayerCharacter
 * translate them on demand and cache the result, so both caches must be cleared wherever the
 * record is replaced. A won tournament is recognised by its number of victories until it is paid,
 * which lets a missed reward be paid later.
 */
#include "progression/TournamentManager.h"

#include "core/CharacterNameType.h"
#include "core/StoredRecord.h"
#include "engine/Random.h"
#include "progression/MicroachievementsManager.h"
#include "progression/ProposalManager.h"
#include "progression/RouletteManager.h"
#include "progression/StatisticsManager.h"
#include "session/ObjectsSpawner.h"

#include <algorithm>
#include <cmath>

REFLECT_FIELDS(TournamentSettings, difficultType, floorSettings, easyEnemiesCount, mediumEnemiesCount, hardEnemiesCount,
               bossEnemiesCount, health, healthIncreaseCoeff)

REFLECT_FIELDS(TournamentManager, easyEnemies, mediumEnemies, hardEnemies, bossEnemies, easyEnemiesHittingProbability,
               mediumEnemiesHittingProbability, hardEnemiesHittingProbability, bossEnemiesHittingProbability,
               availableTournamentSettings, mediumTournamentHittingOffset, mediumTournamentHittingOffsetProbability,
               hardTournamentHittingOffset, hardTournamentHittingOffsetProbability, easyWinsForMediumUnlock,
               mediumWinsForHardUnlock)

static const std::string tournamentKey = "tournament";

// ---- A new tournament ----

void TournamentManager::GenerateTournament(TournamentDifficultType difficult, CharacterNameType currentCharacter)
{
    // Must run before the old opponents and settings are overwritten, because they decide whether
    // a reward is due and which one.
    PayUnclaimedReward(); // of the last tournament, if the player left before it was paid
    currentTournament.enemiesID.clear();
    if (difficult == TournamentDifficultType::None)
    {
        // Only the state in memory changes here; the stored tournament is left as it was.
        currentTournament.settings.difficultType = difficult;
        return;
    }
    const auto settings =
        std::find_if(availableTournamentSettings.begin(), availableTournamentSettings.end(),
                     [difficult](const TournamentSettings& other) { return other.difficultType == difficult; });
    if (settings != availableTournamentSettings.end())
        currentTournament.settings = *settings;
    // The player's id must be set and its cache emptied before the draws, since DrawEnemies calls
    // PlayerCharacter to leave the player out.
    currentTournament.playerCharacterID = static_cast<int32_t>(currentCharacter);
    playerCharacter = CharacterNameType::None;
    enemies.clear();

    const TournamentSettings& drawn = currentTournament.settings;
    // The order of these calls is the order of the duels, from the easy list to the bosses.
    DrawEnemies(easyEnemies, drawn.easyEnemiesCount);
    DrawEnemies(mediumEnemies, drawn.mediumEnemiesCount);
    DrawEnemies(hardEnemies, drawn.hardEnemiesCount);
    DrawEnemies(bossEnemies, drawn.bossEnemiesCount);
    currentTournament.currentEnemyNumber = 0;
    SaveTournament();
}

// Appends up to `count` different fighters from the list, in random order and without the player's
// own.
void TournamentManager::DrawEnemies(const std::vector<CharacterNameType>& list, int32_t count)
{
    // One fighter is subtracted because the player may be in the list: 5 fighters suffice for a
    // count of 4, but not for 5. A shortage is only logged, and the tournament may then be
    // shorter.
    if (static_cast<int32_t>(list.size()) - 1 < count)
        CustomDebug::LogError("Incorrect tournament settings for characters count!");

    std::vector<CharacterNameType> shuffled = list;
    for (size_t i = 0; i + 1 < shuffled.size(); i++)
    {
        // Each position swaps with itself or a later one, so fighters already placed stay where
        // they are.
        const int32_t other = Random::Game.Int(static_cast<int32_t>(i), static_cast<int32_t>(shuffled.size()));
        std::swap(shuffled[i], shuffled[static_cast<size_t>(other)]);
    }
    // The player is removed before the cut, so the count isn't reduced: of 6 fighters, 5 remain
    // and a count of 3 still gives 3. The minimum keeps resize from padding a short list with
    // None.
    std::erase(shuffled, PlayerCharacter());
    shuffled.resize(std::min(shuffled.size(), static_cast<size_t>(std::max(count, 0))));
    for (const CharacterNameType enemy : shuffled)
        currentTournament.enemiesID.emplace_back(static_cast<int32_t>(enemy));
}

// ---- Storing the tournament ----

bool TournamentManager::LoadTournament()
{
    const auto stored = StoredRecord::Find<TournamentDescription>(tournamentKey);
    if (!stored)
    {
        // DifficultType then reports None, so no chest or win counter applies.
        currentTournament.settings.difficultType = TournamentDifficultType::None;
        return false;
    }
    currentTournament = *stored;
    enemies.clear();
    playerCharacter = CharacterNameType::None;
    // After the final victory canBeContinued may still be true, but no opponent is left, so the
    // result is false.
    return currentTournament.canBeContinued && EnemyCharacter() != CharacterNameType::None;
}

void TournamentManager::SaveTournament() { StoredRecord::Set(tournamentKey, currentTournament); }

void TournamentManager::SetCanBeContinued(bool value)
{
    currentTournament.canBeContinued = value;
    SaveTournament();
}

void TournamentManager::ResetTournament()
{
    // With no victories counted, IsTournamentSuccessfullyEnded turns false, which keeps the reward
    // from being paid twice. The settings stay, so DifficultType and HasChest still answer for the
    // tournament just ended.
    currentTournament.currentEnemyNumber = 0;
    SetCanBeContinued(false);
}

// The game may have been closed between the final victory and its reward.
void TournamentManager::OnFirstFrame()
{
    // The result is ignored on purpose: a tournament that is won but unpaid also gives false.
    LoadTournament();
    PayUnclaimedReward();
}

// ---- During a tournament ----

void TournamentManager::StartTournamentLevel() { SetCanBeContinued(true); }

// A victory moves on to the next opponent. A defeat keeps the number, so if KeepTournament is
// called afterwards, the player meets the same opponent again.
void TournamentManager::EndTournamentLevel(bool isWin)
{
    if (isWin)
        currentTournament.currentEnemyNumber++;
    else
        currentTournament.canBeContinued = false;
    SaveTournament();
}

void TournamentManager::KeepTournament()
{
    SetCanBeContinued(true);
    CustomPlayerPrefs::SaveAfterFrame();
}

bool TournamentManager::KeepTournamentForGems()
{
    // The gems are spent first; if they don't suffice, the tournament stays as it is.
    if (!StatisticsManager::Instance()->SpendGems(ProposalManager::Instance()->GemsForSaveTournamentPrice()))
        return false;
    KeepTournament();
    return true;
}

bool TournamentManager::IsTournamentSuccessfullyEnded() const
{
    const auto beaten = static_cast<size_t>(currentTournament.currentEnemyNumber);
    // A tournament without opponents has 0 beaten of 0 and must not count as won. With 4
    // opponents, the result is true at 4 victories, not at 3.
    return beaten > 0 && beaten == currentTournament.enemiesID.size();
}

static MicroachievementType Achievement(TournamentDifficultType difficult)
{
    switch (difficult)
    {
    case TournamentDifficultType::Easy: return MicroachievementType::TournamentWinEasy;
    case TournamentDifficultType::Medium: return MicroachievementType::TournamentWinMedium;
    case TournamentDifficultType::Hard: return MicroachievementType::TournamentWinHard;
    default: return MicroachievementType::None;
    }
}

void TournamentManager::ClaimReward()
{
    if (!IsTournamentSuccessfullyEnded())
        return;
    if (HasChest())
        // Must come before TournamentFinished, since the chest's reward depends on the tournament.
        RouletteManager::Instance()->GenerateReward();
    // The difficulty selects the achievement, the same one from which TournamentCoinsAward takes
    // its text.
    MicroachievementsManager::Instance()->CheckLevelAchievementReaching(Achievement(DifficultType()), 0, nullptr);
    TournamentFinished();
}

void TournamentManager::PayUnclaimedReward()
{
    if (!IsTournamentSuccessfullyEnded())
        return;
    ClaimReward();
    // HasChest still works although ClaimReward has ended the tournament, since the reset keeps
    // the difficulty.
    if (HasChest())
        RouletteManager::Instance()->ClaimReward(1);
}

// Counts the win, on which the unlocking of the medium and hard tournaments depends, then resets
// and stores the tournament.
void TournamentManager::TournamentFinished()
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    switch (DifficultType())
    {
    case TournamentDifficultType::Easy: statistics->SetTournamentEasyWin(statistics->TournamentEasyWin() + 1); break;
    case TournamentDifficultType::Medium:
        statistics->SetTournamentMediumWin(statistics->TournamentMediumWin() + 1);
        break;
    case TournamentDifficultType::Hard: statistics->SetTournamentHardWin(statistics->TournamentHardWin() + 1); break;
    default: break;
    }
    ResetTournament();
}

// ---- The fighters ----

static CharacterNameType NameTypeOf(const JsonValue& id)
{
    // A number without a name in the enum becomes None, so a stored value that is no longer known
    // isn't used as a fighter.
    if (const int32_t* number = id.As<int32_t>())
        return EnumName(static_cast<CharacterNameType>(*number)).empty() ? CharacterNameType::None
                                                                         : static_cast<CharacterNameType>(*number);
    if (const std::string* productID = id.As<std::string>())
        return ObjectsSpawner::Instance()->CharacterNameTypeByProductID(*productID);
    return CharacterNameType::None;
}

const std::vector<CharacterNameType>& TournamentManager::Enemies()
{
    // Unknown ids are kept as None, so that positions match enemiesID and currentEnemyNumber can
    // index both.
    if (enemies.empty())
        for (const JsonValue& id : currentTournament.enemiesID)
            enemies.push_back(NameTypeOf(id));
    return enemies;
}

CharacterNameType TournamentManager::PlayerCharacter()
{
    // None marks the cache as empty, so an id that can't be resolved is looked up again at each
    // call.
    if (playerCharacter == CharacterNameType::None)
        playerCharacter = NameTypeOf(currentTournament.playerCharacterID);
    return playerCharacter;
}

CharacterNameType TournamentManager::EnemyCharacter()
{
    // As size_t, a negative number is out of range too.
    const auto number = static_cast<size_t>(currentTournament.currentEnemyNumber);
    return number < Enemies().size() ? Enemies()[number] : CharacterNameType::None;
}

float TournamentManager::CurrentEnemyHealth() const
{
    // With a health of 100 and a coefficient of 1.5, the opponents have 100, 150 and 225; the
    // first gets the plain value because the exponent is 0.
    return currentTournament.settings.health * std::pow(currentTournament.settings.healthIncreaseCoeff,
                                                        static_cast<float>(currentTournament.currentEnemyNumber));
}

const std::vector<HittingPobability>& TournamentManager::CurrentEnemyHittingProbability()
{
    const auto holdsEnemy = [enemy = EnemyCharacter()](const std::vector<CharacterNameType>& list) {
        return std::find(list.begin(), list.end(), enemy) != list.end();
    };
    // The first list that holds the opponent wins, so a fighter in both the medium and the boss
    // list counts as medium. The easy values also serve when no opponent is left.
    if (holdsEnemy(mediumEnemies))
        return mediumEnemiesHittingProbability;
    if (holdsEnemy(hardEnemies))
        return hardEnemiesHittingProbability;
    return holdsEnemy(bossEnemies) ? bossEnemiesHittingProbability : easyEnemiesHittingProbability;
}

float TournamentManager::HittingOffset() const
{
    switch (DifficultType())
    {
    case TournamentDifficultType::Hard: return hardTournamentHittingOffset;
    case TournamentDifficultType::Medium: return mediumTournamentHittingOffset;
    // Easy tournaments, and None, have no settings of their own and use fixed values here and in
    // HittingOffsetProbability.
    default: return 1;
    }
}

float TournamentManager::HittingOffsetProbability() const
{
    switch (DifficultType())
    {
    case TournamentDifficultType::Hard: return hardTournamentHittingOffsetProbability;
    case TournamentDifficultType::Medium: return mediumTournamentHittingOffsetProbability;
    default: return 0;
    }
}

// ---- In the menu ----

bool TournamentManager::IsMediumTournamentUnlocked() const
{
    return StatisticsManager::Instance()->TournamentEasyWin() >= easyWinsForMediumUnlock;
}

bool TournamentManager::IsHardTournamentUnlocked() const
{
    return StatisticsManager::Instance()->TournamentMediumWin() >= mediumWinsForHardUnlock;
}

std::string TournamentManager::TournamentCoinsAward(TournamentDifficultType difficult) const
{
    const MicroachievementType type = Achievement(difficult);
    return type == MicroachievementType::None ? ""
                                              : MicroachievementsManager::Instance()->InfoByType(type).AwardString();
}
