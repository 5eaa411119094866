#include "ClashPlayer.h"
#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"
#include "core/CharacterNameType.h"
#include "core/GameType.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Mode.h"
#include "engine/Clock.h"
#include "fighters/Character.h"
#include "session/ObjectsSpawner.h"
#include "session/StartGame.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>
#include <cmath>

using nlohmann::json;

static const Level* CurrentLevel() { return LevelsManager::Instance()->CurrentLevel(); }

static CharacterNameType FighterWithNumber(int64_t number)
{
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    for (const CharacterNameType fighter : spawner->CharactersNameTypes())
        if (static_cast<int64_t>(fighter) == number)
            return fighter;
    throw DriverError("there is no fighter " + std::to_string(number));
}

static GameType ModeCalled(const std::string& name)
{
    for (const GameType type : Mode::Types())
        if (Mode::Of(type).name == name && type != GameType::Multiplayer) // multiplayer needs a second device
            return type;
    throw DriverError("there is no mode " + name);
}

static std::string StartDuelBetween(DriverArguments& arguments)
{
    const CharacterNameType fighter = FighterWithNumber(arguments.Whole("FIGHTER"));
    const CharacterNameType opponent = FighterWithNumber(arguments.Whole("OPPONENT"));
    GameType mode = GameType::VSComputer;
    LocationType location = LocationType::None;
    while (!arguments.AreOver())
        if (const std::string option = arguments.Text("an option"); option != "location")
            mode = ModeCalled(option);
        else if (const std::string name = arguments.Text("NAME"); const auto found = EnumFromName<LocationType>(name))
            location = *found;
        else
            throw DriverError("there is no location " + name);

    StartDuel(fighter, opponent, mode, location);
    Driver::AwaitScreen();
    return std::string(EnumName(fighter)) + " against " + std::string(EnumName(opponent));
}

static std::string AimAndThrow(DriverArguments& arguments)
{
    const float angle = arguments.Number("ANGLE"), power = arguments.Number("POWER");
    DuelPlayer::ExpectTurn();
    DuelPlayer::Throw(angle, power / 100);
    return "thrown";
}

static json WinnersNumber()
{
    const Level* level = CurrentLevel();
    const Character* loser = level ? level->LostCharacter() : nullptr;
    const Character* winner = loser ? level->AnotherCharacter(loser) : nullptr;
    return winner ? json(winner->CharacterNameType()) : json();
}

static const PlayerSkill& SkillCalled(const std::string& name)
{
    const auto* skill = std::ranges::find(playerSkills, name, &PlayerSkill::name);
    if (skill == std::end(playerSkills))
        throw DriverError("there is no player called " + name);
    return *skill;
}

static std::string PlayWith(auto player, float limit)
{
    const double start = Clock::UnscaledTime();
    if (!player.Play(limit))
        throw DriverError("the match goes on after " + json(limit).dump() + " s");
    return "the winner is " + WinnersNumber().dump() + " after " +
           std::to_string(std::lround(Clock::UnscaledTime() - start)) + " s";
}

static std::string Play(DriverArguments& arguments)
{
    arguments.Expect("within");
    const float limit = arguments.Number("SECONDS");
    const PlayerSkill& skill = arguments.AreOver() ? learner : SkillCalled(arguments.Text("PLAYER"));
    return PlayWith(DuelPlayer(Random::Game.State(), skill), limit);
}

static std::string Clash(DriverArguments& arguments)
{
    arguments.Expect("within");
    return PlayWith(ClashPlayer(Random::Game.State()), arguments.Number("SECONDS"));
}

// Spares the opponent by throwing straight up: in every turn, or only when the next hit would be the last one.
static std::string Spare(DriverArguments& arguments)
{
    constexpr float upwards = 90, gently = 0.3f; // degrees, share of full power
    const std::string whom = arguments.Text("WHOM");
    if (whom != "everybody" && whom != "beaten")
        throw DriverError("WHOM must be everybody or beaten, not " + whom);
    arguments.Expect("within");
    const double end = Clock::UnscaledTime() + arguments.Number("SECONDS");
    DuelPlayer player(Random::Game.State());
    while (DuelPlayer::AwaitTurn(static_cast<float>(end - Clock::UnscaledTime())))
        if (whom == "everybody" || CurrentLevel()->InactiveViveze()->IsFinishHim())
            DuelPlayer::Throw(upwards, gently);
        else
            player.TakeTurn();
    if (!DuelPlayer::IsMatchOver())
        throw DriverError("the match goes on");
    return "the winner is " + WinnersNumber().dump();
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"spare", "everybody|beaten within SECONDS",
                           "plays until the match ends, but misses all the time or at the last blow", Spare}),
    DriverCommands::Adder({"duel", "FIGHTER OPPONENT [computer|human|tournament|apples|birds|preview] [location NAME]",
                           "starts a duel of the fighters with these numbers", StartDuelBetween}),
    DriverCommands::Adder(
        {"aim", "ANGLE POWER", "waits for the player's turn, drags and throws; power in percent", AimAndThrow}),
    DriverCommands::Adder({"play", "within SECONDS [clumsy|newcomer|learner|good|expert]",
                           "plays the player's side until the match ends", Play}),
    DriverCommands::Adder({"clash", "within SECONDS",
                           "the same, but with fighters close together, odd taps, and any answer to offers", Clash}),
};

// ---- The state and the hash ----

static json DescribeFighter(const Character* fighter)
{
    if (!fighter)
        return {};
    const Vector3 position = fighter->BodyTransform()->Position();
    return {{"number", fighter->CharacterNameType()},
            {"health", fighter->Health()},
            {"position", {std::round(position.x), std::round(position.y)}},
            {"isLying", fighter->RootRigidBody() != nullptr}};
}

static json DescribeFighters()
{
    const Level* level = CurrentLevel();
    return level ? json{DescribeFighter(level->CharacterFirst()), DescribeFighter(level->CharacterSecond())} : json();
}

// The fighter whose turn it is: 1 for the left one, 2 for the right one; 0 outside of a match.
static int32_t Turn()
{
    const Level* level = CurrentLevel();
    return !level ? 0 : level->ActiveCharacter() == level->CharacterFirst() ? 1 : 2;
}

static json ShootersNumber()
{
    const Level* level = CurrentLevel();
    return level && level->ActiveCharacter() ? json(level->ActiveCharacter()->CharacterNameType()) : json();
}

static int64_t WeaponsInFlight()
{
    const Level* level = CurrentLevel();
    const auto isFlying = [](const Ref<WeaponGeneral>& weapon) { return weapon && weapon->IsFlying(); };
    return level ? std::count_if(level->Weapons().begin(), level->Weapons().end(), isFlying) : 0;
}

static const DriverCommands::StateAdder state[] = {
    {"mode", [] { return CurrentLevel() ? json(EnumName(CurrentLevel()->GameType())) : json(); }},
    {"turn", Turn},
    {"shooter", ShootersNumber},
    {"fighters", DescribeFighters},
    {"pendingActions", [] { return CurrentLevel() ? CurrentLevel()->TurnActiveActions() : 0; }},
    {"weaponsInFlight", WeaponsInFlight},
    {"winner", WinnersNumber},
};

static const DriverCommands::HashAdder healthAndTurn([](MatchHash& hash) {
    hash.Add(static_cast<uint64_t>(Turn()));
    if (const Level* level = CurrentLevel())
        for (const Character* fighter : {level->CharacterFirst(), level->CharacterSecond()})
            hash.Add(fighter ? fighter->Health() : 0);
});
