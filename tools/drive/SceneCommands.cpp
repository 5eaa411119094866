#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"

#include "core/GlobalSettings.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Clock.h"
#include "engine/Graphics.h"
#include "engine/Table.h"
#include "engine/Texture.h"
#include "fatalities/FatalityManager.h"
#include "fighters/Character.h"
#include "session/ObjectsSpawner.h"
#include "session/StartGame.h"

#include <algorithm>
#include <chrono>
#include <filesystem>

// Finishing scenes, each begun by a real throw at a fighter who waits for its last blow.

struct SceneRequest
{
    WeaponType weapon{};
    CharacterNameType victim = CharacterNameType::Lumberjack;
    LocationType location = LocationType::None;
};

static WeaponType WeaponCalled(const std::string& name)
{
    if (const auto weapon = EnumFromName<WeaponType>(name); weapon && *weapon != WeaponType::None)
        return *weapon;
    throw DriverError("there is no weapon " + name);
}

static Level& CurrentLevel() { return *LevelsManager::Instance()->CurrentLevel(); }

static void SetWeapon(Character& fighter, WeaponType weapon)
{
    const std::string row = "{\"availableWeapons\": [\"" + std::string(EnumName(weapon)) + "\"]}";
    TableReader::ReadText(row, Reflected(fighter), "the scene command");
}

// Whoever owns the weapon throws it; what belongs to nobody is put into somebody's hand.
static void Prepare(const SceneRequest& request)
{
    constexpr float longestTurn = 30; // seconds
    CharacterNameType shooter = Character::OwnerOf(request.weapon);
    if (shooter == CharacterNameType::None)
        shooter = CharacterNameType::Pilot;
    ObjectsSpawner* spawner = LevelsManager::Instance()->ObjectsSpawner();
    spawner->SetFirstSelectedCharacter(shooter);
    SetWeapon(*spawner->FirstSelectedCharacter(), request.weapon);
    StartDuel(shooter, request.victim, GameType::VSHuman, request.location);
    if (!DuelPlayer::AwaitTurn(longestTurn))
        throw DriverError("the turn doesn't come");

    Character* victim = CurrentLevel().InactiveViveze();
    victim->ForceHealth(0);
    victim->SetIsFinishHim(true);
    victim->SetAnimation(0, "finish_him", true);
}

// A throw that misses is made up for by a plain blow. Gives the milliseconds that the start took, or nothing if the
// weapon kills without a scene.
static std::optional<double> Begin(const SceneRequest& request)
{
    constexpr float longestFlight = 5; // seconds
    using Time = std::chrono::steady_clock;
    const Ref<FatalityManager> scenes = CurrentLevel().InactiveViveze()->FatalityManager();
    DuelPlayer::AimAtOpponent();
    DuelPlayer::Release();
    Time::time_point before = Time::now();
    const auto milliseconds = [&before] {
        return std::chrono::duration<double, std::milli>(Time::now() - before).count();
    };
    for (float time = 0; time < longestFlight && !CurrentLevel().LostCharacter(); time += Clock::fixedStep)
    {
        before = Time::now();
        Driver::AdvanceFrame();
        if (scenes->ActiveFatality())
            return milliseconds();
    }
    if (CurrentLevel().LostCharacter())
        return {};

    CollisionInfo blow;
    blow.otherCollider = CurrentLevel().InactiveViveze()->HeadCollider();
    blow.position = blow.otherCollider->GetTransform()->Position();
    blow.direction = {1, 0, 0};
    blow.fatality = request.weapon;
    before = Time::now();
    CurrentLevel().InactiveViveze()->OnCollision(blow);
    return scenes->ActiveFatality() ? std::optional(milliseconds()) : std::nullopt;
}

static std::string NameOf(const FatalityBase& scene) { return std::string(scene.GetType().name); }

static std::string PlayScene(DriverArguments& arguments)
{
    SceneRequest request{.weapon = WeaponCalled(arguments.Text("WEAPON"))};
    while (!arguments.AreOver())
        if (const std::string option = arguments.Text("an option"); option == "fighter")
            request.victim = static_cast<CharacterNameType>(arguments.Whole("N"));
        else if (option == "location")
        {
            const std::string name = arguments.Text("NAME");
            const auto location = EnumFromName<LocationType>(name);
            request.location = location ? *location : throw DriverError("there is no location " + name);
        }
        else
            throw DriverError("there is no option " + option);
    Prepare(request);
    const auto start = Begin(request);
    if (!start)
        return "no scene";
    const FatalityManager* scenes = CurrentLevel().InactiveViveze()->FatalityManager();
    return NameOf(*scenes->ActiveFatality()) + ", begun in " + std::to_string(*start) + " ms";
}

// Eight moments, evenly spread from the blow to a second after the scene's end.
static Image Strip(const FatalityManager& scenes)
{
    constexpr float interval = 0.1f, longest = 30, afterthought = 1; // seconds
    constexpr int32_t width = 480, height = 270, moments = 8, columns = 4;
    std::vector<Image> seen;
    const auto look = [&seen] {
        seen.push_back(Graphics::ReadPicture(width, height));
        Driver::Run(interval);
    };
    for (float time = 0; time < longest && scenes.ActiveFatality(); time += interval)
        look();
    for (float time = 0; time < afterthought; time += interval)
        look();

    Image strip{width * columns, height * moments / columns, {}};
    strip.pixels.resize(static_cast<size_t>(strip.width * strip.height * 4));
    for (int32_t moment = 0; moment < moments; moment++)
    {
        const Image& picture = seen[static_cast<size_t>(moment) * (seen.size() - 1) / (moments - 1)];
        const int32_t left = moment % columns * width, top = moment / columns * height;
        for (int32_t y = 0; y < height; y++)
            std::copy_n(picture.pixels.begin() + y * width * 4, width * 4,
                        strip.pixels.begin() + ((top + y) * strip.width + left) * 4);
    }
    return strip;
}

// A strip for each weapon that has a scene, or for those named.
static std::string SaveStrips(DriverArguments& arguments)
{
    const std::string folder = arguments.Text("FOLDER");
    std::vector<WeaponType> weapons;
    while (!arguments.AreOver())
        weapons.push_back(WeaponCalled(arguments.Text("WEAPON")));
    if (weapons.empty())
        for (const auto& [name, number] : EnumInfoOf(static_cast<WeaponType*>(nullptr)).values)
            if (number != 0)
                weapons.push_back(static_cast<WeaponType>(number));

    std::filesystem::create_directories(folder);
    const std::vector<CharacterNameType>& fighters = LevelsManager::Instance()->ObjectsSpawner()->CharactersNameTypes();
    int32_t saved = 0;
    for (const WeaponType weapon : weapons)
    {
        const SceneRequest request{.weapon = weapon, .victim = fighters[static_cast<size_t>(weapon) % fighters.size()]};
        Prepare(request);
        const Ref<FatalityManager> scenes = CurrentLevel().InactiveViveze()->FatalityManager();
        if (!Begin(request))
            continue;
        const std::string file =
            folder + "/" + NameOf(*scenes->ActiveFatality()) + "-" + std::string(EnumName(weapon)) + ".png";
        if (!Strip(*scenes).SavePng(file))
            throw DriverError("no picture in " + folder);
        saved++;
    }
    return std::to_string(saved) + " strips";
}

static std::string SwitchGore(DriverArguments& arguments)
{
    const std::string value = arguments.Text("on|off");
    if (value != "on" && value != "off")
        throw DriverError("on or off, not " + value);
    GlobalSettings::AllowBreakPart = GlobalSettings::AllowBodyCut = value == "on";
    return value;
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"scene", "WEAPON [fighter N] [location NAME]",
                           "begins the finishing scene of a weapon's last blow", PlayScene}),
    DriverCommands::Adder({"scenes", "FOLDER [WEAPON ...]", "saves eight moments of each finishing scene", SaveStrips}),
    DriverCommands::Adder({"pieces", "on|off", "whether finishing scenes may take bodies apart", SwitchGore}),
};
