/*
 * Lets the driver's commands reach into the running game: each handler reads its arguments, acts
 * on the game's managers or scene, and returns a short text as the answer. Wrong input is reported
 * by throwing DriverError. The table at the end ties each handler to its name, its arguments and
 * its help text. No handler asks the driver for a frame, so whatever needs one becomes visible
 * only when the game is next advanced.
 */
#include "DriverCommands.h"

#include "core/CustomPlayerPrefs.h"
#include "core/LocalisationManager.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Lines.h"
#include "engine/PreferencesStore.h"
#include "engine/Scene.h"
#include "fighters/Character.h"
#include "progression/StatisticsManager.h"
#include "session/GameManager.h"
#include "session/TestPanels.h"
#include "session/TestScenes.h"
#include "ui/GUIScreenManager.h"

#include <chrono>
#include <csignal>
#include <thread>

// Commands for stored values, the language, pauses, crashes and development checks.

static nlohmann::json StoredValue(const std::string& key)
{
    // Must come first: the probes below recognise a type by its defaults and can't tell a missing
    // key from a value of another type.
    if (!PreferencesStore::HasKey(key))
        throw DriverError("nothing is stored as " + key);
    // GetInt and GetFloat return their second argument if the value has another type.
    if (const int32_t whole = PreferencesStore::GetInt(key, 0); whole == PreferencesStore::GetInt(key, 1))
        return whole;
    // A stored 0.5 comes back from both calls and is accepted; a stored text gives 0 and then 1,
    // which differ, so it goes on to GetString.
    if (const float number = PreferencesStore::GetFloat(key, 0); number == PreferencesStore::GetFloat(key, 1))
        return number;
    return PreferencesStore::GetString(key);
}

static std::string Preference(DriverArguments& arguments)
{
    const std::string key = arguments.Text("KEY");
    // Without VALUE the command only reads. The dump keeps quotes around texts, so a stored text
    // "5" differs from the number 5 in the answer.
    if (arguments.AreOver())
        return StoredValue(key).dump();

    const std::string word = arguments.Text("VALUE");
    // With false as its last argument, parse returns a discarded value instead of throwing, so
    // ordinary words end up in SetString. 7 is stored as a whole number, 7.0 as a float, and true
    // as a text, since only numbers are treated specially.
    const auto value = nlohmann::json::parse(word, nullptr, false);
    if (value.is_number_integer())
        CustomPlayerPrefs::SetInt(key, value.get<int32_t>(), true);
    else if (value.is_number_float())
        CustomPlayerPrefs::SetFloat(key, value.get<float>(), true);
    else
        CustomPlayerPrefs::SetString(key, word, true);
    return "set";
}

static std::string ChangeLanguage(DriverArguments& arguments)
{
    const std::string code = arguments.Text("CODE");
    const SystemLanguage language = LanguageFromCode(code);
    // Checked before anything is changed, so a wrong code leaves the present language in place.
    if (language == SystemLanguage::Unknown)
        throw DriverError("CODE must be en, ru or zh, not " + code);
    StatisticsManager::Instance()->SetCurrentLanguage(language);
    LocalisationManager* texts = LocalisationManager::Instance();
    texts->ChangeLanguage(language);
    // The answer is read back from the texts instead of repeating CODE, so it shows which language
    // they really report.
    return texts->CurrentLanguageAssetLanguageName();
}

static std::string Pause(DriverArguments&)
{
    // Sets only the flag and opens no pause screen, which is why Resume has to cope with both
    // cases.
    GameManager::Instance()->SetIsGamePaused(true);
    return "paused";
}

static std::string Resume(DriverArguments&)
{
    // Undoes the effects of `background` and `pause` together, whichever was used.
    Scene::CallApplicationPause(false);
    const GUIScreenManager* screens = GUIScreenManager::Instance();
    // The pause screen is left through its own back button, so that its own handling runs. The
    // flag is cleared afterwards in any case, since `pause` shows no such screen.
    if (screens->ActiveScreen() == GUIScreenType::Pause)
        screens->CurrentActiveScreen()->BackButtonPressed();
    GameManager::Instance()->SetIsGamePaused(false);
    return "resumed";
}

static std::string GoToBackground(DriverArguments&)
{
    // The game is only told that it is in the background; the process goes on and still takes
    // commands, including `foreground`.
    Scene::CallApplicationPause(true);
    return "in the background";
}

static std::string ComeToForeground(DriverArguments&)
{
    // Unlike Resume, this neither closes a pause screen nor clears the pause flag.
    Scene::CallApplicationPause(false);
    return "in the foreground";
}

// Waits without advancing the game, so that a slow disk doesn't affect it.
static std::string AwaitDisk(DriverArguments&)
{
    // Returns at once if no write is going on. There is no time limit, so the command lasts as
    // long as the write does.
    while (PreferencesStore::IsWriting())
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return "written";
}

static std::string Kill(DriverArguments&)
{
    // This signal can't be caught: no destructor or exit handler runs, and a save still being
    // written is cut off. Use `written` first if the save should survive.
    std::raise(SIGKILL);
    return {};
}

// Puts test cuts on both fighters, or draws a line from above each fighter down to the floor, to check them in a
// picture.
static std::string Check(DriverArguments& arguments)
{
    const std::string what = arguments.Text("WHAT");
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (!level)
        throw DriverError("there is no match");
    // Both fighters are handed to one TestScene component, while the floor check below makes an
    // object for each of them.
    if (what == "cuts")
        SceneObject::Create("TestScene")->Add<TestScene>()->chrs = {level->CharacterFirst(), level->CharacterSecond()};
    else if (what == "floor")
        for (Character* fighter : {level->CharacterFirst(), level->CharacterSecond()})
        {
            constexpr Vector3 overHead{0, 350, 0};
            // The object is a child of the fighter, so the line's upper end stays 350 units above
            // him, in his own coordinates, when he moves.
            SceneObject* object = SceneObject::Create("FloorTestHeight", fighter->GetTransform());
            object->SetLocalPosition(overHead);
            object->Add<FloorTestHeight>()->rend = object->Add<LineRenderer>();
        }
    else
        throw DriverError("WHAT must be cuts or floor, not " + what);
    return "see a picture";
}

static std::string ShowPanels(DriverArguments&)
{
    SceneObject* panels = SceneObject::Create("TestPanels");
    panels->Add<TestAdNetworks>();
    panels->Add<TestAttribution>();
    panels->Add<TestPublisherScreens>();
    return "shown";
}

// These objects are built when the program starts, before any command can be typed. A new handler
// needs an entry here to be reachable.
static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"pref", "KEY [VALUE]", "says a stored value, or sets it and asks for a save", Preference}),
    DriverCommands::Adder({"language", "CODE", "en, ru or zh", ChangeLanguage}),
    DriverCommands::Adder({"pause", "", "stops the game's time", Pause}),
    DriverCommands::Adder({"resume", "", "goes on after a pause or from the background", Resume}),
    DriverCommands::Adder({"background", "", "puts the game where the system may end it", GoToBackground}),
    DriverCommands::Adder({"check", "WHAT", "cuts: every part of both fighters; floor: lines down to it", Check}),
    DriverCommands::Adder({"panels", "", "shows buttons that try ad networks, attribution, the publisher", ShowPanels}),
    DriverCommands::Adder({"foreground", "", "brings it back; a match waits in its pause", ComeToForeground}),
    DriverCommands::Adder({"written", "", "waits until a save that has begun is on the disk", AwaitDisk}),
    DriverCommands::Adder({"kill", "", "ends the program at once, as a crash would", Kill}),
};
