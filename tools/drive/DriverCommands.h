#pragma once

#include <cstdint>
#include <functional>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Why a command couldn't be done: the driver prints it and stops.
class DriverError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// The words after a command's name, taken one by one. A word in quotes may hold spaces.
class DriverArguments
{
public:
    explicit DriverArguments(std::string_view line);

    bool AreOver() const { return next == words.size(); }
    std::string Text(std::string_view name); // an error that names it if there is none, like the next
    float Number(std::string_view name);
    int64_t Whole(std::string_view name);
    void Expect(std::string_view word);

private:
    std::vector<std::string> words;
    size_t next = 0;
};

// What has to be there first. The game comes some frames after its first picture, if that is seen.
enum class Needs
{
    Nothing,
    Engine,
    Game
};

struct DriverCommand
{
    std::string_view name;
    std::string_view arguments; // for `help`, as in "X Y"
    std::string_view help;
    std::function<std::string(DriverArguments&)> run; // gives the answer, one line
    Needs needs = Needs::Game;
    bool keepsFinger = false; // otherwise a finger that is still down is lifted first
};

// Sums up a match: equal for equal seeds and input.
class MatchHash
{
public:
    void Add(uint64_t value);
    void Add(float value);
    uint64_t Value() const { return sum; }

private:
    uint64_t sum = 0xcbf29ce484222325;
};

// What the driver can do. Parts of the game add their own from files in this folder:
//
//     static const DriverCommands::Adder duel({"duel", "FIGHTER FIGHTER", "starts a duel", [](DriverArguments& words)
//     {...}});
class DriverCommands
{
public:
    struct Adder
    {
        explicit Adder(DriverCommand command);
    };
    // A member of the line that `state` answers; null before what it needs is there.
    struct StateAdder
    {
        StateAdder(std::string_view name, std::function<nlohmann::json()> value, Needs needs = Needs::Game);
    };
    // What `hash` takes in besides bodies and chance: health, whose turn it is.
    struct HashAdder
    {
        explicit HashAdder(std::function<void(MatchHash&)> add);
    };

    static const std::vector<DriverCommand>& All(); // by name
    static nlohmann::json State();
    static std::optional<nlohmann::json> StateOf(std::string_view name); // one member
    static uint64_t Hash();

    // Does one line; an empty answer for an empty one or a remark (#).
    static std::string Run(std::string_view line);
};
