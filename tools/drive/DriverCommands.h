#pragma once

#include <cstdint>
#include <functional>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Thrown if a command fails. The driver then prints the message and stops.
class DriverError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// The words of a line, taken one by one. A word in quotes may hold spaces.
class DriverArguments
{
public:
    explicit DriverArguments(std::string_view line);

    bool AreOver() const { return next == words.size(); }
    // The next word. `name` is for the error message if there is none.
    std::string Text(std::string_view name);
    float Number(std::string_view name);
    int64_t Whole(std::string_view name);
    void Expect(std::string_view word);

private:
    std::vector<std::string> words;
    size_t next = 0;
};

// What must be running before a command can be used. The game may start some frames after the engine.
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
    std::function<std::string(DriverArguments&)> run; // returns the answer
    Needs needs = Needs::Game;
    bool keepsFinger = false; // otherwise a finger that is still down is lifted first
};

// A hash of a match. Equal seeds and equal input give equal hashes.
class MatchHash
{
public:
    void Add(uint64_t value);
    void Add(float value);
    uint64_t Value() const { return sum; }

private:
    uint64_t sum = 0xcbf29ce484222325;
};

// The driver's commands. Other files add them like this:
//
//     static const DriverCommands::Adder duel({"duel", "FIGHTER OPPONENT", "starts a duel", StartDuelBetween});
class DriverCommands
{
public:
    struct Adder
    {
        explicit Adder(DriverCommand command);
    };
    // Adds a member to the answer of the command `state`. It is null while `needs` isn't met.
    struct StateAdder
    {
        StateAdder(std::string_view name, std::function<nlohmann::json()> value, Needs needs = Needs::Game);
    };
    // Adds values to the hash that the command `hash` returns, such as the fighters' health.
    struct HashAdder
    {
        explicit HashAdder(std::function<void(MatchHash&)> add);
    };

    static const std::vector<DriverCommand>& All(); // sorted by name
    static nlohmann::json State();
    static std::optional<nlohmann::json> StateOf(std::string_view name); // one member; none if the name is unknown
    static uint64_t Hash();

    // Runs one line and returns the answer, which is empty for an empty line or a comment (#).
    static std::string Run(std::string_view line);
};
