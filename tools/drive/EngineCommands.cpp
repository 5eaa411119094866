/*
 * Starts and ends the game, lets its time pass, plays touches and the back key, reads and awaits
 * values, and saves or measures frames. Commands act through Driver, whose frames move the game
 * on; values are found by FindValue and travel as JSON. Film and Pace both work through
 * Driver::SetFrameListener, so ending one also clears a listener set by the other. The tables at
 * the end add the commands, and with them the values that make up the state and the hash of a
 * match.
 */
#include "Driver.h"
#include "DriverCommands.h"
#include "ValuePath.h"
#include "engine/Clock.h"
#include "engine/Graphics.h"
#include "engine/Input.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "session/StartGame.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <limits>

// Commands that any game could have: for time, touches, values, pictures.

static double Rounded(double seconds) { return std::round(seconds * 1000) / 1000; }

// Collects all options before it starts anything, so a wrong one leaves the game unstarted.
// Options may come in any order, and a repeated one replaces the earlier value.
static std::string Start(DriverArguments& arguments)
{
    if (Driver::IsRunning())
        throw DriverError("the game is running already");

    EngineSettings settings{.hasWindow = false};
    // Without the fps option, one frame lasts exactly one fixed step.
    float framesPerSecond = 1 / Clock::fixedStep;
    Driver::Player player;
    while (!arguments.AreOver())
        if (const std::string option = arguments.Text("an option"); option == "seed")
            settings.seed = static_cast<uint64_t>(arguments.Whole("seed"));
        else if (option == "fps")
            framesPerSecond = arguments.Number("fps");
        else if (option == "prefs")
            settings.preferencesFolder = arguments.Text("prefs");
        else if (option == "new") // a new player, who gets the lessons
            player.isNew = true;
        else if (option == "drawn") // draws each frame, as in a window
        {
            // The window exists for drawing but stays hidden, and frames don't wait for the
            // display, so its refresh rate doesn't slow the game.
            settings.hasWindow = settings.isWindowHidden = true;
            settings.waitsForDisplay = false;
            settings.memoryOfFirstScreen = menuMemory;
        }
        else if (option == "online")
            player.playsOnline = true;
        else if (option == "launch") // shows the start picture, as the real program does
            player.seesFirstPicture = true;
        else
            throw DriverError("there is no option " + option);
    // Written as a negated range so that a NaN, for which every comparison is false, is refused
    // too. 10 and 1000 themselves are allowed.
    if (!(framesPerSecond >= 10 && framesPerSecond <= 1000))
        throw DriverError("fps must be from 10 to 1000");

    Driver::Start(settings, framesPerSecond, player);
    return "started";
}

static std::string RunFor(DriverArguments& arguments)
{
    Driver::Run(arguments.Number("SECONDS"));
    // Answers with the game's clock, not with the time just run. JSON writes the rounded number
    // without needless zeros, such as 1.235 and not 1.235000.
    return "at " + nlohmann::json(Rounded(Clock::Time())).dump() + " s";
}

// Leaves the finger down on return; Drag relies on that.
static std::string TouchPoint(DriverArguments& arguments)
{
    const float x = arguments.Number("X"), y = arguments.Number("Y");
    Driver::PutFinger({x, y});
    return "touched";
}

static std::string Drag(DriverArguments& arguments)
{
    constexpr float moveTime = 0.1f, holdTime = 0.3f; // seconds
    const float x = arguments.Number("DX"), y = arguments.Number("DY");
    // DX and DY are a movement from where the finger is, so there must be a finger down already.
    if (!Driver::IsTouching())
        throw DriverError("touch the point to drag from first");
    Driver::MoveFinger({x, y}, moveTime);
    // Holding the finger still gives the game time to react to the new position before the touch
    // ends.
    Driver::Run(holdTime);
    Driver::LiftFinger();
    return "dragged";
}

static std::string Press(DriverArguments& arguments)
{
    Driver::PressButton(arguments.Text("NAME"));
    return "pressed";
}

static std::string GoBack(DriverArguments&)
{
    // Press and release each get a frame of their own; without the one between them, the game
    // would find the key already up again when it next looks.
    Input::AddKey(Key::Escape, true);
    Driver::AdvanceFrame();
    Input::AddKey(Key::Escape, false);
    Driver::AdvanceFrame();
    return "went back";
}

static std::string Get(DriverArguments& arguments)
{
    const std::string path = arguments.Text("PATH");
    const auto value = FindValue(path);
    if (!value)
        throw DriverError("there is no " + path);
    // The value is written as JSON, so a text comes with quotes. That tells the text "3" from the
    // number 3.
    return value->dump();
}

// Equality works for values of any JSON type, and 1 equals 1.0; an order is defined here for
// numbers alone. Anything else throws instead of giving false, so that Wait stops at once and
// doesn't run on to its limit.
static bool Holds(const nlohmann::json& value, const std::string& comparison, const nlohmann::json& wanted)
{
    if (comparison == "=")
        return value == wanted;
    if (comparison == "!=")
        return value != wanted;
    if (comparison != "<" && comparison != "<=" && comparison != ">" && comparison != ">=")
        throw DriverError("compare with = != < <= > or >=, not with " + comparison);
    if (!value.is_number() || !wanted.is_number())
        throw DriverError(value.dump() + " " + comparison + " " + wanted.dump() + ": only numbers have an order");
    // One of the four order signs is certain by now, so the first character gives the direction
    // and the full text tells whether equal values count.
    if (comparison[0] == '<')
        return comparison == "<" ? value < wanted : value <= wanted;
    return comparison == ">" ? value > wanted : value >= wanted;
}

static std::string Wait(DriverArguments& arguments)
{
    const std::string path = arguments.Text("PATH"), comparison = arguments.Text("OP"), word = arguments.Text("VALUE");
    arguments.Expect("within");
    const float limit = arguments.Number("SECONDS");

    // The last argument turns exceptions off, so a word that isn't JSON comes back as discarded.
    // Thus 3 becomes a number and true a boolean, while left stays a text; the text 3 has to be
    // given with its quotes.
    nlohmann::json wanted = nlohmann::json::parse(word, nullptr, false);
    if (wanted.is_discarded())
        wanted = word; // a plain text needs no quotes
    // The limit counts unscaled time, so that it also runs out while the game's time is slowed or
    // stopped.
    const double start = Clock::UnscaledTime();
    for (;;)
    {
        const auto value = FindValue(path);
        const double waited = Clock::UnscaledTime() - start;
        // Checked before the limit and before any frame: a value that already fits is reported
        // after 0 s, and one that fits just as the time runs out still counts. A path that isn't
        // there yet is no error until the limit, since its object may still appear.
        if (value && Holds(*value, comparison, wanted))
            return value->dump() + " after " + nlohmann::json(Rounded(waited)).dump() + " s";
        if (waited >= limit)
            throw DriverError(path + " is " + (value ? value->dump() : "not there") + " after " +
                              nlohmann::json(Rounded(limit)).dump() + " s");
        Driver::AdvanceFrame();
    }
}

// The program's resident memory, in megabytes.
static double Memory()
{
    std::ifstream file("/proc/self/statm");
    double pages = 0, resident = 0;
    // The second number in the file is the count of resident pages; the first is read only to get
    // past it. With pages of 4096 bytes, 50000 of them are 204.8 MB. If the file can't be read,
    // the result is 0.
    file >> pages >> resident;
    return resident * 4096 / 1e6;
}

// Measures how long the frames take while other commands run, until `pace end`.
static std::string Pace(DriverArguments& arguments)
{
    using Time = std::chrono::steady_clock;
    // Static, because one command starts the measurement and a later one evaluates it.
    static std::vector<double> frames; // ms
    if (arguments.AreOver())
    {
        frames.clear();
        // The listener keeps the time of its last call in itself. Each entry is the time from one
        // call to the next, the first one from this command on, so whatever happens between frames
        // is counted as well.
        Driver::SetFrameListener([last = Time::now()]() mutable {
            // Waits for the drawing before the clock is read, so that its time belongs to this
            // frame and not to the next.
            Graphics::Finish();
            const Time::time_point now = Time::now();
            frames.push_back(std::chrono::duration<double, std::milli>(now - last).count());
            last = now;
        });
        return "watching";
    }
    arguments.Expect("end");
    Driver::SetFrameListener(nullptr);
    if (frames.empty())
        throw DriverError("no frame has passed");
    std::sort(frames.begin(), frames.end());
    // Picks a value by its share of the sorted list, so sorting has to come first, and an empty
    // list would make size() - 1 wrap around. The index is cut off: for 11 frames, 0.95 gives 9.5
    // and so index 9, the second longest; 1 gives the longest.
    const auto at = [](double share) {
        return frames[static_cast<size_t>(share * static_cast<double>(frames.size() - 1))];
    };
    std::array<char, 128> text{};
    std::snprintf(text.data(), text.size(), "%zu frames: median %.1f ms, 95 %% below %.1f, longest %.1f; %.0f MB",
                  frames.size(), at(0.5), at(0.95), at(1), Memory());
    return text.data();
}

static std::string SavePicture(DriverArguments& arguments)
{
    const std::string file = arguments.Text("FILE");
    // Both sizes stay 0 if none is given; whoever gives a WIDTH must give a HEIGHT too.
    int32_t width = 0, height = 0;
    if (!arguments.AreOver())
    {
        width = static_cast<int32_t>(arguments.Whole("WIDTH"));
        height = static_cast<int32_t>(arguments.Whole("HEIGHT"));
    }
    if (!FrameLoop::SavePicture(file, width, height))
        throw DriverError("no picture in " + file);
    return file;
}

static std::string Film(DriverArguments& arguments)
{
    const std::string folder = arguments.Text("FOLDER");
    if (folder == "end")
    {
        Driver::SetFrameListener(nullptr);
        return "ended";
    }
    // The optional arguments are taken strictly in order, so a time span needs EVERY and WIDTH
    // before it, and FROM needs TO. Without a span, every game time from 0 on fits.
    const int64_t interval = arguments.AreOver() ? 1 : arguments.Whole("EVERY");
    if (interval < 1)
        throw DriverError("EVERY must be at least 1");
    const int32_t width = arguments.AreOver() ? 654 : static_cast<int32_t>(arguments.Whole("WIDTH"));
    const double from = arguments.AreOver() ? 0 : arguments.Number("FROM");
    const double to = arguments.AreOver() ? std::numeric_limits<double>::max() : arguments.Number("TO");
    std::filesystem::create_directories(folder);
    // Copies its values, since it runs long after this command has returned, and carries its own
    // frame count, which starts at 0 with each new film.
    Driver::SetFrameListener([=, frame = int64_t{0}]() mutable {
        char name[16];
        std::snprintf(name, sizeof(name), "/%05ld.png", static_cast<long>(frame));
        // The count goes up first and so for every frame, whether it is saved or not. File names
        // are therefore frame numbers and have gaps: EVERY 3 gives 00000, 00003, 00006.
        const bool isWanted = frame++ % interval == 0 && Clock::Time() >= from && Clock::Time() <= to;
        if (isWanted && !FrameLoop::SavePicture(folder + name, width, width * Screen::Height() / Screen::Width()))
            throw DriverError("no picture in " + folder);
    });
    return folder;
}

static std::string Hash(DriverArguments&)
{
    // 16 digits and the closing zero. Leading zeros are kept, so that all hashes have the same
    // length and can be compared as text.
    char digits[17];
    std::snprintf(digits, sizeof(digits), "%016lx", static_cast<unsigned long>(DriverCommands::Hash()));
    return digits;
}

static std::string Quit(DriverArguments&)
{
    Driver::Stop();
    return "ended";
}

static std::string Help(DriverArguments&)
{
    std::string all;
    // The line break stands before each command but the first, so the answer doesn't end with an
    // empty line.
    for (const DriverCommand& command : DriverCommands::All())
        all += std::string(all.empty() ? "" : "\n") + std::string(command.name) +
               (command.arguments.empty() ? "" : " ") + std::string(command.arguments) + "\n    " +
               std::string(command.help);
    return all;
}

// Start, quit and help need nothing, so that they work before there is a game; hash names no need
// and gets the default.
static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"start", "[seed N] [fps N] [prefs DIR] [drawn] [new] [launch] [online]",
                           "starts the game; without fps a frame is one step of 0.02 s", Start, Needs::Nothing}),
    DriverCommands::Adder({"run", "SECONDS", "lets the game run", RunFor, Needs::Engine}),
    DriverCommands::Adder({"touch", "X Y", "puts a finger down; the next command lifts it, unless it is drag",
                           TouchPoint, Needs::Engine}),
    DriverCommands::Adder(
        {"drag", "DX DY", "moves the finger, holds it for 0.3 s and lifts it", Drag, Needs::Engine, true}),
    DriverCommands::Adder({"press", "NAME", "touches the button of that name", Press, Needs::Engine}),
    DriverCommands::Adder({"back", "", "presses the back key", GoBack, Needs::Engine}),
    DriverCommands::Adder({"get", "OBJECT.COMPONENT.FIELD", "says a value", Get, Needs::Engine}),
    DriverCommands::Adder(
        {"wait", "PATH OP VALUE within SECONDS", "runs until a value compares so", Wait, Needs::Engine}),
    DriverCommands::Adder(
        {"picture", "FILE [WIDTH HEIGHT]", "saves what is seen as a PNG file", SavePicture, Needs::Engine}),
    DriverCommands::Adder({"film", "FOLDER [EVERY [WIDTH [FROM TO]]] | end",
                           "saves a picture of every so many frames, whatever else is done, or only of those between "
                           "two times, in seconds as state says them",
                           Film, Needs::Engine, true}),
    DriverCommands::Adder(
        {"pace", "[end]", "watches how long the frames take; end says it, and the memory", Pace, Needs::Engine, true}),
    DriverCommands::Adder({"state", "", "sums up the game",
                           [](DriverArguments&) { return DriverCommands::State().dump(); }, Needs::Engine}),
    DriverCommands::Adder({"hash", "", "a number that is equal for equal matches", Hash}),
    DriverCommands::Adder({"quit", "", "ends the game and the driver", Quit, Needs::Nothing}),
    DriverCommands::Adder({"help", "", "says what there is; the only answer of several lines", Help, Needs::Nothing}),
};

static const DriverCommands::StateAdder state[] = {
    {"time", [] { return Rounded(Clock::Time()); }, Needs::Engine},
    {"timeScale", [] { return Clock::TimeScale(); }, Needs::Engine},
    {"objects", [] { return Scene::ObjectCount(); }, Needs::Engine},
    {"bodies", [] { return Physics::BodyCount(); }, Needs::Engine},
};

// Adds what decides how a match goes on: the place, rotation and movement of each rigid body. Of
// the movement, only the parts in the picture's plane count, which are velocity in x and y and the
// spin about z.
static const DriverCommands::HashAdder bodiesAndChance([](MatchHash& hash) {
    for (const RigidBody* body : Scene::FindAll<RigidBody>())
    {
        const Transform* place = body->GetTransform();
        const Vector3 position = place->Position(), velocity = body->Velocity();
        const Quaternion rotation = place->Rotation();
        for (const float value : {position.x, position.y, position.z, rotation.x, rotation.y, rotation.z, rotation.w,
                                  velocity.x, velocity.y, body->AngularVelocity().z})
            hash.Add(value);
    }
    // Tells apart matches whose bodies agree but which have drawn different amounts of chance and
    // would therefore part later.
    hash.Add(Random::Game.State());
});
