#include "core/CustomPlayerPrefs.h"
#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/PreferencesStore.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "session/StartGame.h"
#include "ui/GUIScreenManager.h"

#include <atomic>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <memory>
#include <random>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

// The state that a game process reports to the test before it is killed.
struct Witness
{
    std::atomic<int32_t> earned;
    std::atomic<int32_t> mustBeStored; // the newest amount that must survive a crash
    std::atomic<bool> isInBackground;  // then the game earns nothing more
};

// Creates a Witness in memory that the test shares with a forked game.
static std::shared_ptr<Witness> MakeWitness()
{
    void* memory = mmap(nullptr, sizeof(Witness), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    return {new (memory) Witness{}, [](Witness* witness) { munmap(witness, sizeof(Witness)); }};
}

// Runs the game, which earns something in each frame and requests a save from time to time, until the test kills it.
[[noreturn]] static void PlayUntilKilled(Witness& witness, bool goesToBackground, uint64_t seed)
{
    Random chance(seed);
    double nextRequest = Clock::Time(), savedAt = 0;
    int32_t requested = 0;
    for (;;)
    {
        CustomPlayerPrefs::SetInt("earned", ++witness.earned);
        if (Clock::Time() >= nextRequest && requested == 0)
        {
            CustomPlayerPrefs::Save();
            requested = witness.earned;
            savedAt = Clock::Time() + 1 + 3 * Clock::fixedStep; // a save is written after 1 s and a few frames
        }
        FrameLoop::Advance(Clock::fixedStep);
        if (requested > 0 && Clock::Time() >= savedAt && !PreferencesStore::IsWriting())
        {
            witness.mustBeStored = std::exchange(requested, 0);
            nextRequest = Clock::Time() + chance.Range(0, 1);
        }
        if (goesToBackground && chance.Chance(0.02f))
        {
            Scene::CallApplicationPause(true);
            witness.mustBeStored = witness.earned.load();
            witness.isInBackground = true;
            for (;;)
                pause();
        }
    }
}

// Waits until the game has played `frames` frames (and has saved, if mustHaveSaved is set) or is in the background.
// Then waits for the time `later` and kills the game.
static void KillAfter(int32_t frames, bool mustHaveSaved, std::chrono::microseconds later, pid_t game, Witness& witness)
{
    const int32_t last = witness.earned + frames;
    const int32_t storedBefore = witness.mustBeStored;
    int status = 0;
    const auto isReady = [&] {
        return witness.isInBackground ||
               (witness.earned >= last && (!mustHaveSaved || witness.mustBeStored != storedBefore));
    };
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    while (!isReady() && std::chrono::steady_clock::now() < end)
    {
        ASSERT_EQ(waitpid(game, &status, WNOHANG), 0) << "it ended by itself: " << status;
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    std::this_thread::sleep_for(later);
    ::kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    ASSERT_TRUE(isReady()) << "it doesn't save";
}

TEST(Kill, LosesNothingThatWasSavedAtAnyMoment)
{
    constexpr int killCount = 200;
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("kill" + std::to_string(getpid()));
    const auto witness = MakeWitness();

    Log::SetQuiet(true);
    ASSERT_TRUE(FrameLoop::Start({.hasWindow = false, .seed = 3, .preferencesFolder = folder}));
    StartGame();
    for (int frame = 0; frame < 50; frame++)
        FrameLoop::Advance(Clock::fixedStep);
    PreferencesStore::Save();

    std::mt19937 moments(7);
    for (int kill = 0; kill < killCount; kill++)
    {
        const pid_t game = fork(); // a copy of this process, with the previous game's saved values
        ASSERT_GE(game, 0);
        if (game == 0)
            PlayUntilKilled(*witness, kill % 4 == 1, static_cast<uint64_t>(kill));
        const auto frames = static_cast<int32_t>(moments() % 200);
        const std::chrono::microseconds later(moments() % 2000);
        ASSERT_NO_FATAL_FAILURE(KillAfter(frames, kill % 2 == 0, later, game, *witness));

        const int64_t errorsBefore = Log::ErrorCount();
        PreferencesStore::Open(folder);
        EXPECT_EQ(Log::ErrorCount(), errorsBefore) << "the store is damaged";
        const int32_t stored = CustomPlayerPrefs::GetInt("earned");
        EXPECT_GE(stored, witness->mustBeStored) << "after kill " << kill;
        EXPECT_LE(stored, witness->earned);
        witness->earned = stored;
        witness->mustBeStored = stored;
        witness->isInBackground = false;
    }

    FrameLoop::Stop();
    std::filesystem::remove_all(folder);
}

// ---- Killed during purchases ----

constexpr int32_t coinsAtFirst = 10'000'000, gemsAtFirst = 100'000;

[[noreturn]] static void BuyUntilKilled(Witness& witness, uint64_t seed)
{
    Random chance(seed);
    for (;;)
    {
        ShopItemCharacter* item = chance.Pick(ShopManager::Instance()->AvailableCharacters());
        if (item->BuyForCoins())
            witness.earned++;
        else
            item->BuyUpgrade();
        FrameLoop::Advance(Clock::fixedStep);
        if (witness.earned > 0 && !PreferencesStore::IsWriting())
            witness.mustBeStored = 1; // the first purchase; later ones may not be written yet
    }
}

static void ExpectNothingPaidInVain(int32_t leastBought)
{
    int32_t coins = StatisticsManager::Instance()->Coins(), gems = StatisticsManager::Instance()->Gems();
    int32_t boughtCount = 0;
    for (const ShopItemCharacter* item : ShopManager::Instance()->AvailableCharacters())
    {
        if (item->Bought())
            coins += item->PriceCoins();
        for (int32_t level = 1; level <= item->UpgradeLevel(); level++)
            gems += item->GetUpgradeInfo(level).priceGems;
        boughtCount += item->Bought() + item->UpgradeLevel();
    }
    EXPECT_EQ(coins, coinsAtFirst);
    EXPECT_EQ(gems, gemsAtFirst);
    EXPECT_GE(boughtCount, leastBought);
}

TEST(Kill, WhatWasPaidForIsThere)
{
    constexpr int killCount = 200;
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("buy" + std::to_string(getpid()));
    Log::SetQuiet(true);
    ASSERT_TRUE(FrameLoop::Start({.hasWindow = false, .seed = 3, .preferencesFolder = folder}));
    StartGame();
    FrameLoop::Advance(Clock::fixedStep);
    GUIScreenManager::Instance()->HideCurrentScreen(true); // this screen would pay for reached achievements
    for (int frame = 0; frame < 50; frame++)
        FrameLoop::Advance(Clock::fixedStep);

    std::mt19937 moments(7);
    for (int kill = 0; kill < killCount; kill++)
    {
        const bool isAnew = kill % 10 == 0; // so that there is always something left to buy
        if (isAnew)
        {
            CustomPlayerPrefs::DeleteAll();
            StatisticsManager::Instance()->SetCoins(coinsAtFirst);
            StatisticsManager::Instance()->SetGems(gemsAtFirst);
            PreferencesStore::Save();
        }
        const auto witness = MakeWitness();
        const pid_t game = fork();
        ASSERT_GE(game, 0);
        if (game == 0)
            BuyUntilKilled(*witness, static_cast<uint64_t>(kill));
        const std::chrono::microseconds later(moments() % 60'000);
        ASSERT_NO_FATAL_FAILURE(KillAfter(0, isAnew, later, game, *witness));
        PreferencesStore::Open(folder);
        ExpectNothingPaidInVain(witness->mustBeStored);
    }

    FrameLoop::Stop();
    std::filesystem::remove_all(folder);
}
