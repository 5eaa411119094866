#include "Driver.h"
#include "DriverCommands.h"
#include "ScenePlayer.h"
#include "Weapons.h"
#include "core/GlobalSettings.h"
#include "core/WeaponType.h"
#include "engine/Graphics.h"
#include "engine/Screen.h"
#include "engine/Texture.h"
#include "fatalities/FatalityManager.h"
#include "fighters/Character.h"

#include <algorithm>
#include <filesystem>

// Commands that play finishing scenes or save pictures of them.

static std::string NameOf(const FatalityBase& scene) { return std::string(scene.GetType().name); }

static bool TakeOption(const std::string& option, DriverArguments& arguments, SceneRequest& request)
{
    if (option == "fighter")
        request.victim = static_cast<CharacterNameType>(arguments.Whole("N"));
    else if (option == "left")
        request.isVictimLeft = true;
    else if (option == "location")
    {
        const std::string name = arguments.Text("NAME");
        const auto location = EnumFromName<LocationType>(name);
        request.location = location ? *location : throw DriverError("there is no location " + name);
    }
    else
        return false;
    return true;
}

static std::string PlayScene(DriverArguments& arguments)
{
    SceneRequest request{.weapon = WeaponCalled(arguments.Text("WEAPON"))};
    while (!arguments.AreOver())
        if (const std::string option = arguments.Text("an option"); !TakeOption(option, arguments, request))
            throw DriverError("there is no option " + option);
    const auto start = ScenePlayer::Begin(request);
    if (!start)
        return ScenePlayer::HasStruck() ? "no scene" : "it missed";
    const FatalityManager* scenes = ScenePlayer::Victim()->FatalityManager();
    return NameOf(*scenes->ActiveFatality()) + ", begun in " + std::to_string(*start) + " ms";
}

// A picture of twelve moments, evenly spread from the blow to a second after the scene's end.
static Image Strip(const FatalityManager& scenes)
{
    constexpr float interval = 0.1f, longest = 30, afterthought = 1; // seconds
    constexpr int32_t longSide = 480, moments = 12;
    const bool isTall = Screen::Height() > Screen::Width();
    const int32_t shortSide =
        longSide * std::min(Screen::Width(), Screen::Height()) / std::max(Screen::Width(), Screen::Height());
    const int32_t width = isTall ? shortSide : longSide, height = isTall ? longSide : shortSide;
    const int32_t columns = isTall ? moments : moments / 3;
    std::vector<Image> seen;
    const auto look = [&] {
        seen.push_back(Graphics::ReadPicture(width, height, 0));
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

// Saves a strip of pictures for each weapon with a finishing scene, or only for the named weapons. Unless a fighter is
// named, the fighters take turns as the victim.
static std::string SaveStrips(DriverArguments& arguments)
{
    const std::string folder = arguments.Text("FOLDER");
    std::vector<WeaponType> weapons;
    SceneRequest request{.victim = CharacterNameType::None};
    while (!arguments.AreOver())
        if (const std::string name = arguments.Text("WEAPON"); !TakeOption(name, arguments, request))
            weapons.push_back(WeaponCalled(name));
    if (weapons.empty())
        weapons = AllWeapons();

    std::filesystem::create_directories(folder);
    const std::vector<CharacterNameType> fighters = Character::NameTypes();
    const bool isInTurn = request.victim == CharacterNameType::None;
    int32_t saved = 0;
    for (const WeaponType weapon : weapons)
    {
        request.weapon = weapon;
        if (isInTurn)
            request.victim = fighters[static_cast<size_t>(weapon) % fighters.size()];
        if (!ScenePlayer::Begin(request))
            continue;
        const Ref<FatalityManager> scenes = ScenePlayer::Victim()->FatalityManager();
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
    DriverCommands::Adder({"scene", "WEAPON [fighter N] [left] [location NAME]",
                           "begins the finishing scene of a weapon's last blow", PlayScene}),
    DriverCommands::Adder({"scenes", "FOLDER [fighter N] [left] [location NAME] [WEAPON ...]",
                           "saves twelve moments of each finishing scene", SaveStrips}),
    DriverCommands::Adder({"pieces", "on|off", "whether finishing scenes may take bodies apart", SwitchGore}),
};
