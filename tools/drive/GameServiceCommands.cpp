#include "DriverCommands.h"

#include "online/GameCenterManager.h"

// Through the doors that players don't see.
static std::string OpenGameService(DriverArguments& arguments)
{
    const std::string screen = arguments.Text("SCREEN");
    if (screen == "scores")
        GameCenterManager::Instance()->OpenLeaderboard();
    else if (screen == "achievements")
        GameCenterManager::Instance()->OpenAchievements();
    else
        throw DriverError("the game service has no " + screen);
    return "asked for";
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"service", "scores|achievements",
                           "opens a screen of the game service, which may sign in first", OpenGameService}),
};
