#include "DriverCommands.h"
#include "SimulatedOpponent.h"
#include "engine/Scene.h"

#include <map>

static uint32_t scene = 0; // Scene::Number() when the opponent was created
static SimulatedOpponent* opponent = nullptr;

static std::string TellOpponent(DriverArguments& arguments)
{
    static const std::map<std::string, void (SimulatedOpponent::*)()> orders{
        {"accepts", &SimulatedOpponent::Accept}, {"declines", &SimulatedOpponent::Decline},
        {"comes", &SimulatedOpponent::Come},     {"greets", &SimulatedOpponent::Greet},
        {"leaves", &SimulatedOpponent::Leave},   {"is-out-of-reach", &SimulatedOpponent::BreakLine}};
    if (std::exchange(scene, Scene::Number()) != Scene::Number())
        opponent = SimulatedOpponent::Appear();

    const std::string what = arguments.Text("WHAT");
    const auto order = orders.find(what);
    if (what == "invites")
        SimulatedOpponent::Invite();
    else if (order == orders.end())
        throw DriverError("an opponent can't do that: " + what);
    else if (!opponent->IsAwaited())
        throw DriverError("nobody waits for an opponent");
    else
        (opponent->*order->second)();
    return what;
}

static const DriverCommands::Adder command({"opponent", "invites|accepts|declines|comes|greets|leaves|is-out-of-reach",
                                            "tells somebody what to do who plays online, with no service between",
                                            TellOpponent});
