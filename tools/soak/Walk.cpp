#include "Walk.h"

#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"
#include "MemoryGrowth.h"
#include "ProcessPool.h"
#include "WayFinder.h"
#include "Ways.h"
#include "core/CharacterNameType.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "fighters/Character.h"
#include "meta_ui/ShopIcon.h"
#include "platform/RewardVideoPanel.h"
#include "progression/GiftManager.h"
#include "progression/PlayerClock.h"
#include "progression/StatisticsManager.h"
#include "progression/TournamentManager.h"
#include "render/FlatUIItem.h"
#include "render/FlatUIManager.h"
#include "render/FlatUIMask.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIButton.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"
#include "ui/TransitionPlane.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <map>
#include <numeric>
#include <set>
#include <unistd.h>

constexpr int touchCount = 1000;

struct Walk
{
    bool isOver; // otherwise its process has died, or a DriverError has ended it
    int32_t lastTouch; // counted from 0
    char place[60]; // the last screen or popup
    char fault[60]; // what stops the player or looks wrong to him; empty: nothing
    int32_t errorLines, errorTouch;
    char firstError[200];
    char reached[1000]; // screens and popups, each followed by a space
    bool isMemoryMeasured;
    int64_t memoryGrowth; // KB since the previous walk in the same process
};

static std::string Place()
{
    const GUIPopup* popup = GUIPopupManager::Instance()->ActivePopup();
    return popup ? "popup-" + std::string(EnumName(popup->TypePopup()))
                 : std::string(EnumName(GUIScreenManager::Instance()->ActiveScreen()));
}

// ---- What a player may do ----

static void TouchAnything(Random& chance)
{
    std::vector<const Collider*> items;
    for (const FlatUIItem* item : Scene::FindAll<FlatUIItem>())
        if (const Collider* collider = item->Owner()->Get<Collider>();
            item->IsActiveAndEnabled() && collider && collider->IsActiveAndEnabled())
            items.push_back(collider);
    if (!items.empty())
        Driver::Tap(*chance.Pick(items));
}

static Vector2 AnyPoint(Random& chance) { return {chance.Range(0.0f, 1308.0f), chance.Range(0.0f, 736.0f)}; }

static void Drag(Random& chance)
{
    Driver::PutFinger(AnyPoint(chance));
    Driver::MoveFinger({chance.Range(-500.0f, 500.0f), chance.Range(-300.0f, 300.0f)}, chance.Range(0.02f, 0.3f));
    Driver::LiftFinger();
}

static Vector2 AnyPixel(Random& chance)
{
    return {chance.Range(0.0f, static_cast<float>(Screen::Width())),
            chance.Range(0.0f, static_cast<float>(Screen::Height()))};
}

// The fingers go down together and up one after the other.
static void TouchWithTwoFingers(Random& chance)
{
    constexpr int32_t first = 11, second = 12; // finger numbers; the mouse has another
    Vector2 points[] = {AnyPixel(chance), AnyPixel(chance)};
    const std::vector<const FlatUIItem*> items = WayFinder::Items();
    if (!items.empty())
        for (Vector2& point : points)
            point = Driver::ScreenPointOf(*chance.Pick(items)->Owner()->Get<Collider>());
    Input::AddTouch(first, TouchPhase::Began, points[0]);
    Input::AddTouch(second, TouchPhase::Began, points[1]);
    Driver::Run(chance.Range(0.02f, 0.3f));
    Input::AddTouch(first, TouchPhase::Ended, points[0]);
    Driver::Run(chance.Range(0.0f, 1.0f));
    Input::AddTouch(second, chance.Chance(0.8f) ? TouchPhase::Ended : TouchPhase::Canceled, AnyPixel(chance));
    Driver::AdvanceFrame();
}

static void ChangeWindow(Random& chance)
{
    constexpr std::pair<int32_t, int32_t> sizes[] = {{1308, 736}, {736, 1308}, {960, 540}, {2400, 1080}};
    const auto& [width, height] = sizes[chance.Int(0, 4)];
    Screen::Resize(width, height);
}

// Lets hours pass and takes nearly all health from the fighters, since by touches alone both would take too long.
static void LetFateAct(Random& chance)
{
    constexpr int64_t hour = 36'000'000'000; // in ticks of 100 ns
    Clock::SetNow(Clock::NowUtc() + chance.Int(1, 30) * hour);
    if (const Level* level = LevelsManager::Instance()->CurrentLevel())
        for (Character* fighter : {level->CharacterFirst(), level->CharacterSecond()})
            if (fighter && fighter->Health() > 1)
                fighter->ForceHealth(1);
}

// The player switches to another program, and perhaps comes back on the next day.
static void LeaveForAWhile(Random& chance)
{
    Scene::CallApplicationPause(true);
    if (chance.Chance(0.5f))
        Driver::AdvanceFrame();
    if (chance.Chance(0.5f))
        Clock::SetNow((Clock::NowUtc() / PlayerClock::day + 1) * PlayerClock::day + PlayerClock::minute);
    Scene::CallApplicationPause(false);
}

static void ChangeLanguage(Random& chance)
{
    constexpr const char* codes[] = {"en", "ru", "zh"};
    DriverCommands::Run(std::string("language ") + codes[chance.Int(0, 3)]);
}

static void ChangeStore(Random& chance)
{
    constexpr const char* moods[] = {"online", "offline", "Earned", "Earned", "AtOnce", "Refused", "Unanswered"};
    DriverCommands::Run(std::string("store ") + moods[chance.Int(0, std::size(moods))]);
}

static bool IsInMatch()
{
    return LevelsManager::Instance()->CurrentLevel() && !GUIPopupManager::Instance()->ActivePopup() &&
           GUIScreenManager::Instance()->ActiveScreen() == GUIScreenType::Game;
}

static void DoAnything(Random& chance)
{
    if (IsInMatch() && chance.Chance(0.7f)) // random touches alone would hardly end a match
    {
        DuelPlayer::Throw(chance.Range(20.0f, 80.0f), chance.Range(0.3f, 1.0f));
        Driver::Run(chance.Range(0.0f, 4.0f));
        return;
    }
    struct Habit
    {
        int32_t weight;
        void (*act)(Random&);
    };
    constexpr Habit habits[] = {{60, &TouchAnything},
                                {9,
                                 [](Random& random) {
                                     Driver::PutFinger(AnyPoint(random));
                                     Driver::LiftFinger();
                                 }},
                                {12, &Drag},
                                {7, [](Random&) { DriverCommands::Run("back"); }},
                                {4, &TouchWithTwoFingers},
                                {2, [](Random& random) { Input::AddWheel(random.Range(-3.0f, 3.0f)); }},
                                {3, &ChangeWindow},
                                {1, &LetFateAct},
                                {2, &LeaveForAWhile},
                                {1, &ChangeLanguage},
                                {1, &ChangeStore}};
    constexpr int32_t all = std::accumulate(std::begin(habits), std::end(habits), 0,
                                            [](int32_t sum, const Habit& habit) { return sum + habit.weight; });
    int32_t left = chance.Int(0, all);
    for (const auto& [weight, act] : habits)
        if ((left -= weight) < 0)
        {
            act(chance);
            break;
        }
    Driver::Run(chance.Range(0.0f, 0.8f));
}

// ---- Faults that last ----

static bool IsPartOf(const FlatUIItem* item, const Component* whole)
{
    const std::vector<FlatUIItem*> parts = whole->Owner()->GetAllInChildren<FlatUIItem>();
    return std::find(parts.begin(), parts.end(), item) != parts.end();
}

static bool IsOutOfSight(const GUIButton* button)
{
    const Rect window{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    const auto* collider = button->Owner()->Get<Collider>();
    const bool isScrolled = button->Owner()->GetInParents<FlatUIMask>() || button->Owner()->GetInParents<ShopIcon>();
    return collider && !isScrolled && !window.Contains(Driver::ScreenPointOf(*collider));
}

// What would be wrong if the game stayed as it is now; null: nothing.
static const char* FaultAtRest()
{
    const GUIScreenManager* screens = GUIScreenManager::Instance();
    const std::vector<const FlatUIItem*> items = WayFinder::Items();
    const GUIPopup* popup = GUIPopupManager::Instance()->ActivePopup();
    if (screens->IsSwitching())
        return "the next screen doesn't come";
    if (!FlatUIManager::Instance()->IsEnabledInputTouches())
        return "touches are locked out";
    for (const TransitionPlane* curtain : Scene::FindAll<TransitionPlane>())
        if (!curtain->IsGone())
            return "the curtain hangs";
    if (Scene::FindAll<GUIScreen>().size() > 1)
        return "two screens at once";
    if (items.empty())
        return "nothing can be touched";
    if (!Scene::FindAll<RewardVideoPanel>().empty())
        return "the video doesn't end";
    if (std::ranges::any_of(Scene::FindAll<GUIButton>(), &IsOutOfSight))
        return "a button lies outside the window";
    if (popup && std::none_of(items.begin(), items.end(), [=](const auto* item) { return IsPartOf(item, popup); }))
        return "a popup is out of reach";
    if (!popup && Clock::TimeScale() == 0 && screens->ActiveScreen() != GUIScreenType::Pause &&
        !WayFinder::Find("GotIt"))
        return "time stands still";
    return nullptr;
}

static const char* FaultAfterWaiting()
{
    constexpr float patience = 40, step = 0.5f; // seconds; long enough for a finishing scene
    const char* fault = FaultAtRest();
    for (float waited = 0; fault && waited < patience; waited += step)
    {
        Driver::Run(step);
        fault = FaultAtRest();
    }
    return fault;
}

// ---- One walk ----

// The commands that begin a walk. The walks take them in turn, so that rare situations are tested too.
static const std::vector<std::string> beginnings[] = {
    {},
    {"store offline"},
    {"store Refused"},
    {"duel 31 16"},
    {"duel 31 16 human"},
    {"duel 31 16 apples"},
    {"duel 31 16 birds"},
    {"tournament Easy 2"},
    {"tournament Hard"},
    {"tournament Easy 1", "screen Main"},
    {"screen Result"},
    {"screen Shop"},
    {"screen Roulette"},
};

static void Begin(int number)
{
    constexpr int beginningCount = std::size(beginnings);
    const int life = number + number / beginningCount; // gives each beginning different kinds of players
    constexpr const char* speeds[] = {"", " fps 60", " fps 23"};
    DriverCommands::Run("start seed " + std::to_string(number + 1) + (life % 4 == 0 ? " new" : "") +
                        speeds[number % std::size(speeds)]);
    StatisticsManager::Instance()->SetCoins(life % 3 * 5000); // poor and rich
    StatisticsManager::Instance()->SetGems(life % 3 * 100);
    StatisticsManager::Instance()->SetMathesCount(life % 5 * 10);
    StatisticsManager::Instance()->SetWinsCount(life % 5 * 10); // unlocks the tournaments
    StatisticsManager::Instance()->CheckUnlockGameModes();
    // By turns, selects a fighter unlocked by invitations, one unlocked by videos, and one from the whole list.
    const std::vector<CharacterNameType> fighters = Character::NameTypes();
    const CharacterNameType choices[] = {GiftManager::Instance()->InviteGiftCharacters().front().inviteCharacter,
                                         CharacterNameType::Streamer,
                                         fighters[static_cast<size_t>(number) % fighters.size()]};
    ObjectsSpawner::Instance()->SetFirstSelectedCharacter(choices[life % 3]);
    for (const std::string& command : beginnings[number % beginningCount])
        DriverCommands::Run(command);
    TournamentManager::Instance()->KeepTournament(); // marks a begun tournament as resumable
}

static void Go(int number, Walk& walk)
{
    constexpr int patience = 200; // touches after which the player must have left a screen or popup
    constexpr float restChance = 0.03f; // probability of a check for lasting faults after a touch
    Log::SetListener([&walk](LogLevel level, std::string_view line) {
        if (level != LogLevel::Error || walk.errorLines++ > 0)
            return;
        walk.errorTouch = walk.lastTouch;
        line.copy(walk.firstError, sizeof walk.firstError - 1);
    });
    Begin(number);
    Random chance(static_cast<uint64_t>(number) + 1);

    std::set<std::string> reached;
    int since = 0; // touch at which the screen or popup last changed
    for (int touch = 0; touch < touchCount; touch++)
    {
        walk.lastTouch = touch;
        try
        {
            DoAnything(chance);
        }
        catch (const DriverError&) // in the menu the back key closes the game
        {
            Driver::Stop();
            Begin(number);
        }
        const std::string place = Place();
        if (place != walk.place)
        {
            since = touch;
            std::memset(walk.place, 0, sizeof walk.place);
            place.copy(walk.place, sizeof walk.place - 1);
            reached.insert(place);
        }
        // A match may take more touches, since the throws can miss.
        const char* fault = touch - since > patience && place != "Game" ? "no touch leads on" : nullptr;
        if (!fault && chance.Chance(restChance))
            fault = FaultAfterWaiting();
        if (!fault)
            continue;
        std::string_view(fault).copy(walk.fault, sizeof walk.fault - 1);
        break;
    }
    std::string names;
    for (const std::string& place : reached)
        names += place + " ";
    names.copy(walk.reached, sizeof walk.reached - 1);
    Screen::Resize(1308, 736);
    Driver::Stop();
}

static void GoWatched(int number, Walk& walk)
{
    constexpr unsigned longestComputing = 600; // seconds of real time
    constexpr int warmUp = 8; // walks until a process has loaded nearly all that it keeps in memory
    alarm(longestComputing);
    try
    {
        Go(number, walk);
        walk.isOver = true;
    }
    catch (const DriverError& error)
    {
        walk.errorLines++;
        std::string_view(error.what()).copy(walk.firstError, sizeof walk.firstError - 1);
        Driver::Stop();
    }
    const auto growth = MemoryGrowth(warmUp);
    walk.isMemoryMeasured = growth.has_value();
    walk.memoryGrowth = growth.value_or(0);
}

bool RepeatWalk(int number)
{
    Walk walk{};
    Go(number - 1, walk);
    std::printf("%d touches, the last on %s; %s; %d error lines: %s\n", walk.lastTouch + 1, walk.place, walk.fault,
                walk.errorLines, walk.firstError);
    return !walk.fault[0] && !walk.errorLines;
}

// ---- The report ----

static bool Report(const char* what, std::span<const Walk> walks, bool (*isFaulty)(const Walk&))
{
    std::map<std::string, std::pair<int, const Walk*>> faults; // by error or fault, otherwise by screen or popup
    int count = 0;
    for (const Walk& walk : walks)
        if (isFaulty(walk))
        {
            auto& [times, first] = faults[walk.firstError[0] ? walk.firstError
                                          : walk.fault[0]    ? walk.fault
                                                             : walk.place];
            first = times++ ? first : &walk;
            count++;
        }
    std::printf("%-32s%d\n", what, count);
    for (const auto& [name, fault] : faults)
        std::printf("    %d x %s (walk %ld, touch %d, on %s)\n", fault.first, name.c_str(),
                    fault.second - walks.data() + 1,
                    fault.second->errorLines ? fault.second->errorTouch : fault.second->lastTouch, fault.second->place);
    return count == 0;
}

bool CheckWalks(int count)
{
    const std::span<Walk> walks = SharedMemory<Walk>(static_cast<size_t>(count));
    OnAllCores(count, [walks](int number) { GoWatched(number, walks[static_cast<size_t>(number)]); });

    const bool isGood[] = {
        Report("crashed or hung", walks, [](const Walk& walk) { return !walk.isOver; }),
        Report("without a way on", walks, [](const Walk& walk) { return walk.fault[0] != 0; }),
        Report("walks with error lines", walks, [](const Walk& walk) { return walk.errorLines > 0; }),
    };
    std::map<std::string, int> reached;
    std::vector<int64_t> growths; // KB; includes fighters that were loaded for the first time
    for (const Walk& walk : walks)
    {
        for (std::string_view names = walk.reached; !names.empty(); names.remove_prefix(names.find(' ') + 1))
            reached[std::string(names.substr(0, names.find(' ')))]++;
        if (walk.isMemoryMeasured)
            growths.push_back(walk.memoryGrowth);
    }
    std::sort(growths.begin(), growths.end());
    const auto measured = static_cast<int64_t>(growths.size());
    std::printf("memory growth                   %ld KB after most walks, %ld KB on average\n",
                measured ? growths[growths.size() / 2] : 0,
                std::accumulate(growths.begin(), growths.end(), int64_t{0}) / std::max(measured, int64_t{1}));
    std::printf("reached by touches             ");
    for (const auto& [name, times] : reached)
        std::printf(" %s (%d)", name.c_str(), times);
    std::printf("\nnever reached                  ");
    for (const GUIScreenType type : ScreenTemplate::Keys())
        if (!reached.contains(std::string(EnumName(type))))
            std::printf(" %s", std::string(EnumName(type)).c_str());
    for (const PopupType type : PopupTemplate::Keys())
        if (const std::string name = "popup-" + std::string(EnumName(type));
            !reached.contains(name) && !ReasonWhyClosed(type))
            std::printf(" %s", name.c_str());
    std::printf("\n");
    return std::all_of(std::begin(isGood), std::end(isGood), [](bool good) { return good; });
}
