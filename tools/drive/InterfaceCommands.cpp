#include "Driver.h"
#include "DriverCommands.h"
#include "WayFinder.h"
#include "core/GameType.h"
#include "engine/FrameLoop.h"
#include "engine/Template.h"
#include "progression/TournamentManager.h"
#include "render/FlatProgressBar.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIScrollView.h"
#include "session/GameManager.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIReward.h"
#include "ui/GUIScreenManager.h"
#include "ui/InterfaceParts.h"
#include "ui/ProgressBar.h"

// A sample screen with the parts that screens are built from.

static SceneObject* MakeSheet()
{
    InterfaceParts ui("Parts");
    ui.Background();
    ui.BackButton();
    ui.Title("ui.settings.header");
    GUIButton* shop = nullptr;
    ui.Coins(&shop);
    ui.Gems()->SetText("12450");

    float x = 20;
    for (const PartColour colour :
         {PartColour::Green, PartColour::Amber, PartColour::Blue, PartColour::Violet, PartColour::Red})
    {
        ui.Button({x, 100, 170, 70}, {.text = "ui.button.next", .colour = colour});
        x += 186;
    }
    ui.Button({x, 100, 170, 70}, {.text = "ui.button.next"})->SetIsAvailable(false);

    InterfaceParts panel = ui.Panel({40, 230, 420, 380});
    panel.Ribbon("ui.settings.header");
    panel.CloseButton();
    panel.Text({250, 300}, 20, "rate_invite", {.isPlain = true});
    panel.Button({60, 350, 380, 70},
                 {.text = "ui.button.watch_video", .colour = PartColour::Amber, .icon = "ui/symbol-video"});
    panel.Button({60, 435, 380, 70}, {.text = "5000", .colour = PartColour::Amber, .icon = "ui/coin"});
    panel.Bar({60, 530, 250, 31})->progressBar->SetFillAmount(0.6f);
    panel.TimeLeft({330, 527, 110, 38});

    FlatUIScrollView* view = nullptr;
    InterfaceParts list = ui.List({490, 230, 260, 380}, true, &view);
    view->contentLength = 300;
    for (float y = 240; y < 800; y += 110)
    {
        InterfaceParts cell = list.Cell({495, y, 250, 100}, nullptr, "card-light");
        cell.Picture({545, y + 50}, "ui/symbol-crown");
        cell.Text({590, y + 58}, 20, "ui.label.coins", {.anchor = TextAnchor::MiddleLeft});
        cell.Badge({735, y + 10});
    }

    ui.Reward({880, 300})->Show(false, 500);
    ui.Pedestal({950, 560}, 0.8f);
    ui.PictureButton({800, 440, 290, 139}, "mode/birds", PartColour::Blue)
        .Text({820, 565}, 24, "ui.main.mode.birds", {.anchor = TextAnchor::MiddleLeft});
    return ui.Object();
}

static std::string SaveParts(DriverArguments& arguments)
{
    constexpr int32_t inFront = 1000;
    SceneObject* sheet = Instantiate(MakeSheet(), GUIScreenManager::Instance()->GetTransform());
    for (Renderer* renderer : sheet->GetAllInChildren<Renderer>(true))
        renderer->sortingOrder += inFront;
    FrameLoop::Advance(0.02f);
    FrameLoop::Advance(0.02f);
    const std::string file = arguments.Text("FILE");
    const bool isSaved = FrameLoop::SavePicture(file, 1308, 736);
    sheet->Destroy();
    if (!isSaved)
        throw DriverError("no picture in " + file);
    return file;
}

static const DriverCommands::Adder parts({"parts", "FILE", "saves a picture of what screens are built of", SaveParts});

// ---- Touching buttons ----

static std::string NameItems(DriverArguments&)
{
    std::string names;
    for (const FlatUIItem* item : WayFinder::Items())
    {
        const Transform* parent = item->Owner()->Parent();
        names += (names.empty() ? "" : ", ") + (parent ? parent->Object()->Name() + "/" : "") + item->Owner()->Name();
    }
    return names.empty() ? "nothing" : names;
}

static std::string Tap(DriverArguments& arguments)
{
    WayFinder::AwaitAndTouch(arguments.Text("NAME"));
    return "tapped";
}

// Touches the button NEXT until NAME can be touched, like a player who looks through a list.
static std::string Seek(DriverArguments& arguments)
{
    constexpr int longest = 200; // touches
    const std::string name = arguments.Text("NAME");
    arguments.Expect("by");
    const std::string next = arguments.Text("NEXT");
    for (int touch = 0; touch < longest; touch++)
    {
        constexpr float scrolling = 0.4f; // seconds
        if (WayFinder::Find(name))
            return "found";
        WayFinder::AwaitAndTouch(next);
        Driver::Run(scrolling);
    }
    throw DriverError("there is no " + name + " behind " + next);
}

static const DriverCommands::Adder ways[] = {
    DriverCommands::Adder({"seek", "NAME by NEXT", "touches one button until a finger can touch the other", Seek}),
    DriverCommands::Adder({"within-reach", "", "says what a finger can touch now", NameItems}),
    DriverCommands::Adder({"tap", "NAME", "waits until a finger can touch the button of that name, and does", Tap}),
};

// ---- Tournaments ----

// Starts a tournament, optionally with some opponents already beaten.
static std::string StartTournament(DriverArguments& arguments)
{
    const auto difficulty = EnumFromName<TournamentDifficultType>(arguments.Text("DIFFICULTY"));
    if (!difficulty)
        throw DriverError("it is Easy, Medium or Hard");
    const int32_t beaten = arguments.AreOver() ? 0 : static_cast<int32_t>(arguments.Whole("BEATEN"));
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    TournamentManager* tournament = TournamentManager::Instance();
    GameManager::Instance()->SetCurrentGameType(GameType::Tournament);
    spawner->SetFirstSelectedCharacter(spawner->FirstSelectedCharacterNameType());
    tournament->GenerateTournament(*difficulty, spawner->FirstSelectedCharacterNameType());
    const auto opponents = static_cast<int32_t>(tournament->Enemies().size());
    if (beaten >= opponents)
        throw DriverError("one of its " + std::to_string(opponents) + " opponents must be left");
    for (int32_t i = 0; i < beaten; i++)
        tournament->EndTournamentLevel(true);
    spawner->SetSecondSelectedCharacter(tournament->EnemyCharacter());
    GUIScreenManager::Instance()->HideCurrentAndShow(GUIScreenType::Versus);
    return std::to_string(opponents) + " opponents";
}

static const DriverCommands::Adder ladder({"tournament", "DIFFICULTY [BEATEN]",
                                           "goes to the ladder of an Easy, Medium or Hard one", StartTournament});
