#include "core/CustomPlayerPrefs.h"
#include "core/Scheduler.h"
#include "duel/Level.h"
#include "duel/Location.h"
#include "duel/NearestView.h"
#include "fighters/Character.h"
#include "progression/MicroachievementsManager.h"
#include "progression/ProposalManager.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "screens/TutorialManager.h"
#include "session/GameManager.h"
#include "sound/AudioManager.h"
#include "ui/GUIScreenManager.h"

#include <algorithm>

// The end of a match, from the last blow to the result screen.

void Level::DecideAgainst(Character* loser)
{
    if (IsDecided())
        return;
    beaten = loser;
    RecordSoon();
}

void Level::OnCharacterDead(Character* dead)
{
    DecideAgainst(dead);
    if (isLevelFinished || dead != beaten)
        return; // the match had already ended, or the other fighter had lost
    isLevelFinished = true;
    lostCharacter = dead;
    if (activeCharacter && !activeCharacter->IsPlayedHere())
        SwitchActiveViveze(); // at the end, the player's own fighter is the active one
    CelebrateWinner(AnotherCharacter(dead), dead);
}

// Stores the result long before it is shown, in case the program ends suddenly.
Routine Level::RecordSoon()
{
    co_await NextFrame(); // by then, GameScreen holds new achievements back for the result screen
    RecordIfFinished();
}

Routine Level::CelebrateWinner(Ref<Character> winner, Ref<Character> loser)
{
    constexpr float celebrationDelay = 1.5f, approachDuration = 2; // seconds
    constexpr float jumpRoom = 240; // units that are seen above and below the view's middle: a jump in a high hat
    const float endDelay = winner ? winner->EndLevelDelay() : 0;

    co_await Seconds(std::min(celebrationDelay, endDelay)); // time for the loser to fall
    if (winner)
    {
        isNeedFollowVivezeOrWeapon = false;
        winner->SetIsFinishHim(false); // one throw may have dazed both fighters
        winner->PlayHappyAnimation();
        AudioManager::PlayAudioWithKey(HasPlayerLost(loser) ? SoundKey("lose_additional") : "win_additional");
        cameraController->SetScaleWithDuration(std::max({1.0f, jumpRoom / cameraController->HalfHeightAt(1),
                                                         NearestViewOf(*winner, *location, *cameraController)}),
                                               approachDuration);
        NavigateToCharacter(winner, cameraMoveToWinnerDuration, cameraMoveToWinnerCurve);
    }

    co_await Seconds(endDelay - celebrationDelay);
    EndLevel(loser);
}

void Level::EndLevel(Character* loser)
{
    RecordOnce(loser);
    ShowResultScreen(loser);
}

void Level::RecordIfFinished()
{
    if (IsDecided())
        RecordOnce(beaten);
}

void Level::RecordOnce(const Character* loser)
{
    if (std::exchange(isEndRecorded, true))
        return;
    // Achievements only count while the player's own fighter is the active one.
    const Ref<Character> thrower = std::exchange(activeCharacter, LocalPlayerCharacter());
    RecordEnd(loser);
    activeCharacter = thrower;
    StatisticsManager* statistics = StatisticsManager::Instance();
    statistics->SetMathesCount(statistics->MathesCount() + 1);
    UpdateCoinsReminder();
    CustomPlayerPrefs::SaveAfterFrame();
}

void Level::OfferAchievement(MicroachievementType type, int32_t value)
{
    MicroachievementsManager::Instance()->CheckLevelAchievementReaching(type, value, nullptr);
}

void Level::RecordEnd(const Character*)
{
    if (missesCount == 0 && characterFirst && characterFirst->ShotsCount() > 0)
        OfferAchievement(MicroachievementType::ShotSpee);
}

void Level::UpdateCoinsReminder()
{
    const int32_t awardedCoins = MicroachievementsManager::Instance()->CoinsFromAchievementsQueue();
    TutorialManager* tutorial = TutorialManager::Instance();
    const bool isStillRich =
        isCoinsEnoughForPurchase && ShopManager::Instance()->IsCoinsEnoughForPurchase(awardedCoins);
    tutorial->SetMatchesForCoinsReminder(isStillRich ? tutorial->MatchesForCoinsReminder() + 1 : 0);
}

bool Level::IsCheeredOver(const Character* dead) const { return !dead->IsPlayedHere(); }

void Level::PlayEndSounds(const Character* loser)
{
    const bool isLost = HasPlayerLost(loser);
    AudioManager::PlayAudioWithKey(isLost ? SoundKey("lose") : "win");
    if (!isLost)
        CheerEnd();
}

void Level::CheerEnd()
{
    constexpr SoundKey quietCrowd = "crowd_glee_low_volume";
    AudioManager::PlayAudioWithKey(quietCrowd);
    Scheduler::Instance()->CallMethodWithDelay(
        this, [quietCrowd] { AudioManager::StopAudioWithKey(quietCrowd, 2); }, 1);
}

void Level::ShowResultScreen(Character* loser)
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    statistics->SetCountMatchesInDay(statistics->CountMatchesInDay() + 1);
    PlayEndSounds(loser);
    lostCharacter = loser;

    const auto endGame = [](GUIControl*) {
        GameManager::Instance()->TrackGameEnd();
        GameManager::Instance()->StopGame();
        ProposalManager::Instance()->ShowInterstitialResult();
    };
    GUIScreenManager* screens = GUIScreenManager::Instance();
    screens->HideCurrentScreen(
        true,
        [endGame](GUIControl*) { GUIScreenManager::Instance()->ShowScreen(GUIScreenType::Result, endGame, false); },
        true);
}

void Level::IncreaseScore(int32_t value)
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    statistics->SetScore(statistics->Score() + value);
}
