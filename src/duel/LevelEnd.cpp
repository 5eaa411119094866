#include "core/Scheduler.h"
#include "duel/Level.h"
#include "engine/Clock.h"
#include "fighters/Character.h"
#include "online/LevelMultiplayer.h"
#include "progression/MicroachievementsManager.h"
#include "progression/ProposalManager.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "session/GameManager.h"
#include "session/Managers.h"
#include "session/ObjectsSpawner.h"
#include "sound/AudioManager.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"
#include "ui/TutorialManager.h"

#include <algorithm>

// From the decisive death to the result screen.

void Level::OnCharacterDead(Character* dead)
{
    constexpr float celebrationDelay = 1.5f, approachDuration = 2; // seconds
    if (isLevelFinished)
        return;
    isLevelFinished = true;
    lostCharacter = dead;
    if (activeCharacter && (activeCharacter->IsAI() || activeCharacter->IsMultiplayerEnemy()))
        SwitchActiveViveze(); // the end is told from the player's side

    const Ref<Character> winner = AnotherCharacter(dead), loser = dead;
    Scheduler::Instance()->CallMethodWithDelay(
        this,
        [this, winner] {
            if (!winner)
                return;
            isNeedFollowVivezeOrWeapon = false;
            winner->PlayHappyAnimation();
            NavigateToCharacter(winner, cameraMoveToWinnerDuration, cameraMoveToWinnerCurve);
            cameraController->SetScaleWithDuration(1, approachDuration);
        },
        celebrationDelay);
    Scheduler::Instance()->CallMethodWithDelay(
        this, [this, loser] { EndLevel(loser); }, winner ? winner->EndLevelDelay() : 0);
}

void Level::EndLevel(Character* loser)
{
    StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    const bool isWon = loser != characterFirst;
    switch (gameType)
    {
    case GameType::VSHuman: statistics->SetMatchesCountVSHuman(statistics->MatchesCountVSHuman() + 1); break;
    case GameType::Multiplayer:
        statistics->SetMatchesCountMultiplayer(statistics->MatchesCountMultiplayer() + 1);
        if (auto* online = As<LevelMultiplayer>(); online && loser != online->LocalPlayerCharacter())
        {
            statistics->SetMatchesWinsMultiplayer(statistics->MatchesWinsMultiplayer() + 1);
            statistics->SetWinsCount(statistics->WinsCount() + 1);
        }
        Managers::Instance()->CachedGUIPopupManager()->HideActivePopup(true);
        break;
    case GameType::VSComputer:
    case GameType::Tournament:
        if (isWon && loser)
            RecordWinAgainstComputer(*loser);
        else
            statistics->SetLosesCount(statistics->LosesCount() + 1);
        [[fallthrough]];
    default: OfferEndAchievements(isWon);
    }

    statistics->SetMathesCount(statistics->MathesCount() + 1);
    UpdateCoinsReminder();
    ShowResultScreen(loser);
}

static void Offer(MicroachievementType type, int32_t value = 0)
{
    Managers::Instance()->CachedMicroachievementsManager()->CheckLevelAchievementReaching(type, value, nullptr);
}

void Level::RecordWinAgainstComputer(const Character& loser)
{
    StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    if (statistics->DaysSinceLastFirstWin() >= 1)
    {
        Offer(MicroachievementType::FirstWin);
        statistics->SetLastFirstDailyWin(Clock::NowLocal());
    }
    statistics->SetWinsCount(statistics->WinsCount() + 1);
    Offer(MicroachievementType::Win);
    Offer(MicroachievementType::ImAPro, statistics->WinsCount());

    std::vector<::CharacterNameType> defeated = statistics->DefeatedCharacters();
    const size_t opponentCount = objectsSpawner->CharactersNameTypes().size();
    if (defeated.size() < opponentCount &&
        std::find(defeated.begin(), defeated.end(), loser.CharacterNameType()) == defeated.end())
        defeated.push_back(loser.CharacterNameType());
    if (defeated.size() == opponentCount)
        Offer(MicroachievementType::Domination);
    statistics->SetDefeatedCharacters(defeated);
}

void Level::OfferEndAchievements(bool isWon)
{
    constexpr int32_t narrowEscape = 20; // percent of health
    if (missesCount == 0)
        Offer(MicroachievementType::ShotSpee);
    if (IsAgainstComputer(gameType))
    {
        Offer(MicroachievementType::Competitor);
        if (isWon && characterFirst && characterFirst->HealthPercents() < narrowEscape)
            Offer(MicroachievementType::TryHard);
    }
    else if (gameType == GameType::BirdsHunt)
        Offer(MicroachievementType::Hunter);
    else if (gameType == GameType::AppleShoot)
        Offer(MicroachievementType::Sniper);
}

void Level::UpdateCoinsReminder()
{
    Managers* managers = Managers::Instance();
    const int32_t awardedCoins = managers->CachedMicroachievementsManager()->CoinsFromAchievementsQueue();
    TutorialManager* tutorial = managers->CachedTutorialManager();
    const bool isStillRich =
        isCoinsEnoughForPurchase && managers->CachedShopManager()->IsCoinsEnoughForPurchase(awardedCoins);
    tutorial->SetMatchesForCoinsReminder(isStillRich ? tutorial->MatchesForCoinsReminder() + 1 : 0);
}

void Level::PlayEndSounds(const Character* loser)
{
    constexpr std::string_view quietCrowd = "crowd_glee_low_volume";
    const StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    bool isCheered = true;
    if (gameType == GameType::BirdsHunt)
        isCheered = statistics->Score() >= statistics->HighScoreBirdsKilled();
    else if (gameType == GameType::AppleShoot)
        isCheered = statistics->Score() >= statistics->HighScoreFruitsSmashed();
    else
    {
        const auto* online = As<LevelMultiplayer>();
        const bool isLost =
            gameType != GameType::VSHuman && loser == (online ? online->LocalPlayerCharacter() : characterFirst.Get());
        AudioManager::PlayAudioWithKey(isLost ? "lose" : "win");
        isCheered = !isLost;
    }
    if (!isCheered)
        return;
    AudioManager::PlayAudioWithKey(quietCrowd);
    Scheduler::Instance()->CallMethodWithDelay(
        this, [quietCrowd] { AudioManager::StopAudioWithKey(quietCrowd, 2); }, 1);
}

void Level::ShowResultScreen(Character* loser)
{
    StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    statistics->SetCountMatchesInDay(statistics->CountMatchesInDay() + 1);
    PlayEndSounds(loser);
    lostCharacter = loser;

    const auto endGame = [](GUIControl*) {
        GameManager::Instance()->TrackGameEnd();
        GameManager::Instance()->StopGame();
        Managers::Instance()->CachedProposalManager()->ShowInterstitialResult();
    };
    GUIScreenManager* screens = Managers::Instance()->CachedGUIScreenManager();
    screens->HideCurrentScreen(
        true,
        [endGame](GUIControl*) { GUIScreenManager::Instance()->ShowScreen(GUIScreenType::Result, endGame, false); },
        true);
}

void Level::IncreaseScore(int32_t value)
{
    StatisticsManager* statistics = Managers::Instance()->CachedStatisticsManager();
    statistics->SetScore(statistics->Score() + value);
}
