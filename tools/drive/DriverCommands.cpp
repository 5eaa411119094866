#include "DriverCommands.h"

#include "Driver.h"

#include <algorithm>
#include <bit>
#include <charconv>

// Static objects in other files fill these lists, so each list is created at its first use.
static std::vector<DriverCommand>& Commands()
{
    static std::vector<DriverCommand> commands;
    return commands;
}

static std::vector<std::pair<std::string, std::function<nlohmann::json()>>>& StateParts()
{
    static std::vector<std::pair<std::string, std::function<nlohmann::json()>>> parts;
    return parts;
}

static std::vector<std::function<void(MatchHash&)>>& HashParts()
{
    static std::vector<std::function<void(MatchHash&)>> parts;
    return parts;
}

DriverArguments::DriverArguments(std::string_view line)
{
    bool isInWord = false, isQuoted = false;
    for (const char letter : line)
    {
        const bool isSpace = (letter == ' ' || letter == '\t' || letter == '\r') && !isQuoted;
        if (!isSpace && !isInWord)
            words.emplace_back();
        isInWord = !isSpace;
        if (letter == '"')
            isQuoted = !isQuoted;
        else if (!isSpace)
            words.back() += letter;
    }
}

std::string DriverArguments::Text(std::string_view name)
{
    if (AreOver())
        throw DriverError(std::string(name) + " is missing");
    return words[next++];
}

template <class T>
static T ToNumber(const std::string& word, std::string_view name)
{
    T number{};
    const auto [end, failure] = std::from_chars(word.data(), word.data() + word.size(), number);
    if (failure != std::errc() || end != word.data() + word.size())
        throw DriverError(std::string(name) + " must be a number, not " + word);
    return number;
}

float DriverArguments::Number(std::string_view name) { return ToNumber<float>(Text(name), name); }
int64_t DriverArguments::Whole(std::string_view name) { return ToNumber<int64_t>(Text(name), name); }

void DriverArguments::Expect(std::string_view word)
{
    if (const std::string found = Text(word); found != word)
        throw DriverError("expected \"" + std::string(word) + "\", not \"" + found + "\"");
}

void MatchHash::Add(uint64_t value)
{
    for (int byte = 0; byte < 8; byte++, value >>= 8)
        sum = (sum ^ (value & 255)) * 0x100000001b3;
}

void MatchHash::Add(float value) { Add(uint64_t{std::bit_cast<uint32_t>(value)}); }

DriverCommands::Adder::Adder(DriverCommand command)
{
    const auto isLater = [&](const DriverCommand& other) { return other.name > command.name; };
    Commands().insert(std::find_if(Commands().begin(), Commands().end(), isLater), std::move(command));
}

DriverCommands::StateAdder::StateAdder(std::string_view name, std::function<nlohmann::json()> value, Needs needs)
{
    StateParts().emplace_back(name, [value = std::move(value), needs] {
        return needs == Needs::Game && !Driver::IsGameThere() ? nlohmann::json() : value();
    });
}

DriverCommands::HashAdder::HashAdder(std::function<void(MatchHash&)> add) { HashParts().push_back(std::move(add)); }

const std::vector<DriverCommand>& DriverCommands::All() { return Commands(); }

nlohmann::json DriverCommands::State()
{
    nlohmann::json state;
    for (const auto& [name, value] : StateParts())
        state[name] = value();
    return state;
}

std::optional<nlohmann::json> DriverCommands::StateOf(std::string_view name)
{
    for (const auto& [member, value] : StateParts())
        if (member == name)
            return value();
    return {};
}

uint64_t DriverCommands::Hash()
{
    MatchHash hash;
    for (const auto& add : HashParts())
        add(hash);
    return hash.Value();
}

std::string DriverCommands::Run(std::string_view line)
{
    DriverArguments arguments(line);
    if (arguments.AreOver() || line[line.find_first_not_of(" \t")] == '#')
        return {};

    const std::string name = arguments.Text("the command");
    const auto command =
        std::find_if(All().begin(), All().end(), [&](const DriverCommand& known) { return known.name == name; });
    if (command == All().end())
        throw DriverError("there is no command " + name + "; see help");
    if (command->needs != Needs::Nothing && !Driver::IsRunning())
        throw DriverError("the game isn't running; begin with start");
    if (command->needs == Needs::Game && !Driver::IsGameThere())
        throw DriverError("the game only shows its first picture; let it run");
    if (!command->keepsFinger)
        Driver::LiftFinger();

    const std::string answer = command->run(arguments);
    if (!arguments.AreOver())
        throw DriverError("\"" + arguments.Text("") + "\" is one word too many for " + name);
    return answer;
}
