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

// What the rest of the game asks of a mode. Each says it beside its level, and only what sets it apart:
//     static const Mode::Adder ADDED(GameType::VSHuman, {.name = "human", .opponent = Opponent::SecondPlayer});
struct Mode
{
    std::string name; // of its pictures and texts: mode/human, ui.main.mode.human
    Opponent opponent = Opponent::None;
    bool isLadder = false; // one opponent after the other, see TournamentManager
    const KestromIds::GameMode* inStatistics = nullptr;

    // In the menu
    int32_t place = 0; // of its button, 1 to 4; 0: it has none
    PartColour colour{};
    int32_t (GameManager::*unlockBorder)() const = nullptr; // matches that open it; none: it is open
    bool GUIScreenManager::* isNew = nullptr;                // it was opened, and shines until it is touched

    // For beginners
    void (TutorialManager::*lesson)(bool isInProgress) = nullptr;
    bool (*isFamiliar)(const StatisticsManager& player) = nullptr; // no banners before; none: it always is

    // In the pause
    PopupType leavingQuestion{}; // None: leaving costs nothing
    void (*whenLeft)() = nullptr;
    bool isCountedIn = false; // the match goes on after a countdown

    // Of a hunt: what is hit is counted, and the record stands.
    int32_t (StatisticsManager::*highScore)() const = nullptr;
    void (StatisticsManager::*setHighScore)(int32_t score) = nullptr;
    std::string target, targetIcon;
    std::string targetActor; // before the match; empty: the apple

    bool IsHunt() const { return highScore; }
    int32_t HighScore() const;
    bool IsRecord() const; // the present score; nothing hit is none, even if nothing ever was
    void StoreRecord() const; // if it is one
    bool IsOnline() const { return opponent == Opponent::Online; }
    bool IsForTwoPlayers() const { return opponent == Opponent::SecondPlayer || IsOnline(); }

    static const Mode& Of(GameType type);
    static const Mode& Current(); // of the match, or chosen for the next; without a game, the preview's
    static std::vector<GameType> Types();

    struct Adder
    {
        Adder(GameType type, Mode mode);
    };
};
