#pragma once

#include <string>
#include <vector>

class GameManager;
class GUIScreenManager;
class StatisticsManager;
class TutorialManager;
enum class GameType : int32_t;
enum class PartColour : int32_t;
enum class PopupType : int32_t;

namespace KestromIds
{
struct GameMode;
}

enum class Opponent
{
    None,
    Computer,
    SecondPlayer, // on the same device
    Online
};

// The properties of a game mode. The source file of its level class sets those that differ from the defaults:
//     static const Mode::Adder ADDED(GameType::VSHuman, {.name = "human", .opponent = Opponent::SecondPlayer});
struct Mode
{
    std::string name; // part of the names of its pictures and texts: mode/human, ui.main.mode.human
    Opponent opponent = Opponent::None;
    bool isLadder = false; // one opponent after the other, see TournamentManager
    const KestromIds::GameMode* inStatistics = nullptr;

    // In the menu
    int32_t place = 0; // of its small button, 1 to 4; 0: it has none
    PartColour colour{};
    // Progress that unlocks the mode, see StatisticsManager::ProgressTowards(); none: it is open from the start.
    int32_t (GameManager::*unlockBorder)() const = nullptr;
    bool GUIScreenManager::* isNew = nullptr; // unlocked, but not chosen yet: the button shines

    // For beginners
    void (TutorialManager::*lesson)(bool isInProgress) = nullptr;
    // AdMobManager shows banners in this mode only if this returns true; none: no condition.
    bool (*isFamiliar)(const StatisticsManager& player) = nullptr;

    // In the pause
    PopupType leavingQuestion{}; // asks before the player leaves; None: no question
    void (*whenLeft)() = nullptr;
    bool isCountedIn = false; // the match goes on after a countdown

    // For hunts: hits are counted, and the highest count is stored.
    int32_t (StatisticsManager::*highScore)() const = nullptr;
    void (StatisticsManager::*setHighScore)(int32_t score) = nullptr;
    std::string target, targetIcon;
    std::string targetActor; // shown before the match; empty: the apple

    bool IsHunt() const { return highScore; }
    int32_t HighScore() const;
    bool IsRecord() const; // whether the current score reaches the record; false for 0
    void StoreRecord() const; // stores the current score if it is higher than the record
    bool IsOnline() const { return opponent == Opponent::Online; }
    bool IsForTwoPlayers() const { return opponent == Opponent::SecondPlayer || IsOnline(); }

    static const Mode& Of(GameType type);
    // The mode of the running match, or the one chosen for the next match.
    static const Mode& Current();
    static std::vector<GameType> Types();

    struct Adder
    {
        Adder(GameType type, Mode mode);
    };
};
