#include "CareerPlayer.h"

#include "Driver.h"
#include "core/GameType.h"
#include "duel/LevelVSComputer.h"
#include "engine/Clock.h"
#include "engine/Scene.h"
#include "online/InviteManager.h"
#include "platform/AdvertisingManager.h"
#include "platform/JSWrapper.h"
#include "platform/SimulatedPlatform.h"
#include "progression/GiftManager.h"
#include "progression/MicroachievementsManager.h"
#include "progression/PlayerClock.h"
#include "progression/ProposalManager.h"
#include "progression/RouletteManager.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopItemGems.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "progression/TournamentManager.h"
#include "screens/TutorialManager.h"
#include "session/ObjectsSpawner.h"

#include <algorithm>
#include <bit>
#include <cmath>

// In seconds. The time of a duel was measured, the others are guesses.
constexpr float duelTime = 85, versusTime = 6, targetsTime = 68, resultTime = 12, menuTime = 8, chestTime = 10,
                videoTime = 30, giftTime = 6;

static StatisticsManager& Statistics() { return *StatisticsManager::Instance(); }
static void Report(MicroachievementType type, int32_t value = 0)
{
    MicroachievementsManager::Instance()->CheckLevelAchievementReaching(type, value, nullptr);
}

// ---- Time ----

void CareerPlayer::Spend(float seconds)
{
    played += seconds;
    ComeBackAt(lived + seconds);
}

void CareerPlayer::ComeBackAt(double moment)
{
    lived = moment;
    Clock::SetNow(start + static_cast<int64_t>(moment * PlayerClock::second));
    ProposalManager::Instance()->InitializeFreeChestTimer();
}

void CareerPlayer::Live(int32_t days)
{
    constexpr double day = 24 * 3600, betweenSessions = 5 * 3600; // seconds
    JSWrapper::inst()->Owner()->Get<SimulatedPlatform>()->videoOutcome = VideoOutcome::AtOnce;
    start = Clock::NowUtc();
    LookForNews();
    news.clear(); // what the player has at the start isn't new
    for (int32_t today = 0; today < days && FighterCount() < FightersInAll(); today++)
        for (int32_t session = 0; session < habits.sessionsInDay; session++)
        {
            Scene::CallApplicationPause(true);
            ComeBackAt(std::max(lived, today * day + session * betweenSessions));
            Scene::CallApplicationPause(false);
            for (const double end = lived + habits.minutes * 60; lived < end;)
            {
                VisitMenu();
                PlayMatch();
            }
        }
}

bool CareerPlayer::Watch()
{
    if (!chance.Chance(habits.videos))
        return false;
    const auto isEarned = std::make_shared<bool>(false); // the answer may come after this function has returned
    AdvertisingManager::Instance()->ShowVideo([isEarned](bool answer) { *isEarned = answer; });
    for (int frame = 0; frame < 3 && !*isEarned; frame++)
        Driver::AdvanceFrame(); // the answer normally comes in the next frame
    Spend(videoTime);
    return *isEarned;
}

// ---- What is new for the player ----

int32_t CareerPlayer::FighterCount()
{
    int32_t count = 0;
    for (const ShopItemCharacter* item : ShopManager::Instance()->UnlockedCharacters())
        count += 1 + item->UpgradeLevel();
    return count;
}

int32_t CareerPlayer::FightersInAll()
{
    size_t count = 0;
    for (const ShopItemCharacter* item : ShopManager::Instance()->AvailableCharacters())
        count += item->Infos().size();
    return static_cast<int32_t>(count);
}

static int32_t ReachedLevels()
{
    int32_t count = 0;
    for (MicroachievementInfo info : MicroachievementsManager::Instance()->Achievements())
        if (info.IsSavedAchievement())
        {
            info.currentValue = info.ReachedValue();
            count += 1 + info.AchievementLevel();
        }
    return count;
}

void CareerPlayer::LookForNews()
{
    const StatisticsManager& statistics = Statistics();
    const auto compare = [this](Novelty kind, int32_t& before, int32_t now) {
        for (; before < now; before++)
            news.push_back({kind, played, lived});
    };
    compare(Novelty::Fighter, known.fighters, FighterCount());
    compare(Novelty::Chest, known.chests, statistics.OpenedChestsCount());
    compare(Novelty::Gift, known.gifts, statistics.GiftsOpened());
    compare(Novelty::Mode, known.modes, std::popcount(static_cast<uint32_t>(statistics.UnlockedGameTypes())));
    compare(Novelty::Tournament, known.tournaments,
            statistics.TournamentEasyWin() + statistics.TournamentMediumWin() + statistics.TournamentHardWin());
    compare(Novelty::Achievement, known.achievements, ReachedLevels());
}

int32_t CareerPlayer::LongestWait() const
{
    constexpr double hour = 3600;
    double longest = 0, last = 0;
    for (const News& one : news)
        if (one.played <= hour)
        {
            longest = std::max(longest, one.played - last);
            last = one.played;
        }
    return static_cast<int32_t>(std::max(longest, std::min(played, hour) - last));
}

// ---- The menu ----

void CareerPlayer::VisitMenu()
{
    Spend(menuTime);
    MicroachievementsManager* achievements = MicroachievementsManager::Instance();
    achievements->ResetReachedLevelAchievements();
    if (ProposalManager::Instance()->IsGiftAvailable())
        TakeGift();
    TakeFreeChest();
    AskFriends();
    while (achievements->NextAchievement())
        achievements->PayNextAchievement();
    Buy();
    LookForNews();
}

void CareerPlayer::TakeGift()
{
    GiftManager* gifts = GiftManager::Instance();
    const auto gift = gifts->GiftOfDay(gifts->CurrentDay());
    const bool isMoney = gift && (gift->type == GiftType::Coins || gift->type == GiftType::Gems);
    gifts->TakeGift(isMoney && Watch() ? 2 : 1);
    Spend(giftTime);
    if (gift && gift->type == GiftType::Chest)
        OpenChest();
}

void CareerPlayer::TakeFreeChest()
{
    ProposalManager* offers = ProposalManager::Instance();
    if (Statistics().MathesCount() < offers->MinMatchesForFreeChest())
        return;
    if (!offers->IsFreeChestAvailable() && offers->IsFreeChestSkipAvailable() && Watch())
        offers->SkipFreeChestTimer();
    if (offers->TakeFreeChest())
        OpenChest();
}

void CareerPlayer::OpenChest()
{
    constexpr int32_t matchesBeforeDoubling = 5;
    RouletteManager* roulette = RouletteManager::Instance();
    const RouletteRewardInfo reward = roulette->GenerateReward();
    const bool isDoubled = !reward.viveze && Statistics().MathesCount() >= matchesBeforeDoubling && Watch();
    roulette->ClaimReward(isDoubled ? 2 : 1);
    Spend(chestTime);
}

// Watches videos that earn gems, and sometimes sends a friend a link to the game.
void CareerPlayer::AskFriends()
{
    constexpr float shareOfVisits = 0.05f;
    constexpr double secondDay = 2 * 24 * 3600;
    if (lived >= nextBankVisit && habits.videos > 0)
        for (ShopItemGems* item : ShopManager::Instance()->BankItems())
            if (const auto* gems = item->As<ShopItemGemForAds>())
            {
                nextBankVisit = lived + gems->AdsInfo().waitingTime;
                for (int32_t video = 0; video <= gems->AdsInfo().adsChainLenght; video++)
                    if (Watch())
                        item->PurchaseComplete();
            }

    if (lived < secondDay || !chance.Chance(shareOfVisits))
        return;
    for (const LockedByTimerCharacter& character : GiftManager::Instance()->LockedByTimerCharacters())
        GiftManager::Instance()->SetCurrentLockedCharacter(character); // as the menu does for a selected fighter
    InviteManager::Instance()->SetInviteCharacter(nullptr);
    InviteManager::Instance()->InviteForCharacter(nullptr);
    Driver::AdvanceFrame();
    Driver::AdvanceFrame();
}

void CareerPlayer::Buy()
{
    std::vector<ShopItemCharacter*> items;
    for (ShopItemCharacter* item : ShopManager::Instance()->AvailableCharacters())
        items.push_back(item);

    std::sort(items.begin(), items.end(), [](const ShopItemCharacter* one, const ShopItemCharacter* other) {
        return one->PriceCoins() < other->PriceCoins();
    });
    for (ShopItemCharacter* item : items)
        item->BuyForCoins();

    std::sort(items.begin(), items.end(), [](const ShopItemCharacter* one, const ShopItemCharacter* other) {
        return one->NextLevelCharacterUpgradeInfo().priceGems < other->NextLevelCharacterUpgradeInfo().priceGems;
    });
    for (ShopItemCharacter* item : items)
        if (item->Availible())
            item->BuyUpgrade();
}

// ---- Matches ----

float CareerPlayer::Skill() const
{
    const auto duels = static_cast<float>(Statistics().WinsCount() + Statistics().LosesCount());
    return habits.firstWins + (habits.laterWins - habits.firstWins) * std::min(duels / 100, 1.0f);
}

void CareerPlayer::PlayMatch()
{
    constexpr float shareOfMode = 0.1f;
    const float wish = chance.Unit();
    const auto wants = [wish](int32_t number, GameType mode) {
        return wish >= shareOfMode * static_cast<float>(number) &&
               wish < shareOfMode * static_cast<float>(number + 1) && Statistics().IsUnlockedMode(mode);
    };
    if (wants(0, GameType::Tournament))
        PlayTournament();
    else
    {
        if (wants(1, GameType::BirdsHunt))
            ShootTargets(true);
        else if (wants(2, GameType::AppleShoot))
            ShootTargets(false);
        else
            PlayDuel(0, 1);
        EndMatch();
    }

    ProposalManager* offers = ProposalManager::Instance();
    offers->GenerateProposalResult();
    if (offers->CurrentProposalResult() == ProposalResultType::Video && Watch())
        RouletteManager::Instance()->SetKeysCount(1);
    if (offers->IsEpicChestResultAvalaible())
    {
        RouletteManager::Instance()->AddChest();
        OpenChest();
    }
    LookForNews();
}

void CareerPlayer::EndMatch()
{
    Statistics().SetMathesCount(Statistics().MathesCount() + 1);
    Spend(resultTime);
}

// The probabilities of the achievements were measured.
bool CareerPlayer::PlayDuel(float bonus, float length)
{
    using enum MicroachievementType;
    constexpr float damage = 140, easyWins = 0.95f;
    MicroachievementsManager::Instance()->ResetReachedLevelAchievements();
    StatisticsManager& statistics = Statistics();
    const bool isEasy = statistics.WinsCount() < TutorialManager::Instance()->WinsToDisableEasyMatches();
    const bool isWon = chance.Chance(isEasy ? easyWins : Skill() + bonus);
    Spend(versusTime + duelTime * length);

    for (const auto& [type, probability] : {std::pair{Headshot, 0.75f}, {Bullseye, 0.3f}, {ShotSpee, 0.08f}})
        if (chance.Chance(probability))
            Report(type);
    statistics.SetTotalDamageApplied(statistics.TotalDamageApplied() + damage * length);
    Report(ArrowToTheKnee, static_cast<int32_t>(statistics.TotalDamageApplied()));
    if (isWon)
    {
        LevelVSComputer::RecordWin(chance.Pick(ObjectsSpawner::Instance()->CharactersNameTypes()));
        for (const auto& [type, probability] : {std::pair{TryHard, 0.25f}, {Fatality, 0.45f}, {Brutality, 0.05f}})
            if (chance.Chance(probability))
                Report(type);
    }
    else
        statistics.SetLosesCount(statistics.LosesCount() + 1);
    Report(Competitor);
    return isWon;
}

void CareerPlayer::ShootTargets(bool areBirds)
{
    constexpr int32_t birdCoins = 5, appleCoins = 10; // for each hit; AddCoins doubles them
    StatisticsManager& statistics = Statistics();
    MicroachievementsManager::Instance()->ResetReachedLevelAchievements();
    Spend(targetsTime);
    const auto hits = static_cast<int32_t>(3 + 8 * chance.Unit() + 6 * Skill());
    statistics.AddCoins(hits * (areBirds ? birdCoins : appleCoins), true);
    if (areBirds)
    {
        statistics.SetBirdsKilled(statistics.BirdsKilled() + hits);
        Report(MicroachievementType::GreatHunt, statistics.BirdsKilled());
        Report(MicroachievementType::Hunter);
    }
    else
    {
        statistics.SetFruitsSmashed(statistics.FruitsSmashed() + hits);
        Report(MicroachievementType::Fruitslayer, statistics.FruitsSmashed());
        Report(MicroachievementType::Sniper);
    }
}

bool CareerPlayer::IsRevived()
{
    return Watch() || Statistics().SpendGems(ProposalManager::Instance()->PriceMoreLifeTournamentInGems());
}

void CareerPlayer::PlayTournament()
{
    using enum TournamentDifficultType;
    constexpr float chanceAfterRevival = 0.55f, healthOfDuel = 100, shareOfHard = 0.6f;
    TournamentManager* tournament = TournamentManager::Instance();
    const auto difficulty = tournament->IsHardTournamentUnlocked() && chance.Chance(shareOfHard) ? Hard
                            : tournament->IsMediumTournamentUnlocked()                           ? Medium
                                                                                                 : Easy;
    tournament->GenerateTournament(difficulty, Statistics().LastCharacterNameType());
    while (!tournament->IsTournamentSuccessfullyEnded())
    {
        // Lists of opponents, and what is added to the probability of winning against them
        const auto& lists = {std::pair{&tournament->EasyCharacters(), 0.12f},
                             {&tournament->MediumCharacters(), 0.06f},
                             {&tournament->HardCharacters(), -0.08f},
                             {&tournament->BossCharacters(), -0.23f}};
        float bonus = 0;
        for (const auto& [list, help] : lists)
            if (std::find(list->begin(), list->end(), tournament->EnemyCharacter()) != list->end())
                bonus = help;

        tournament->StartTournamentLevel();
        const bool isWon = PlayDuel(bonus, tournament->CurrentEnemyHealth() / healthOfDuel) ||
                           (IsRevived() && chance.Chance(chanceAfterRevival));
        tournament->EndTournamentLevel(isWon);
        EndMatch();
        if (!isWon)
            return;
    }
    if (difficulty == Hard)
        OpenChest();
    tournament->ClaimReward();
}
