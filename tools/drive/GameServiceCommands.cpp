/*
 * Tries out the online services without leaving the driver. AskGameService passes a wish on to the
 * game's managers, as their screens and saves would be asked for in play. PlayCloud takes the
 * other side of the native calls and answers them itself through NxICloudManager, so that the
 * game's handling of each outcome can be seen.
 */
#include "DriverCommands.h"

#include "online/CloudSaveManager.h"
#include "online/GameCenterManager.h"
#include "platform/native/NativeClass.h"
#include "platform/plugins/NxICloudManager.h"

static std::string AskGameService(DriverArguments& arguments)
{
    const std::string wish = arguments.Text("WISH");
    if (wish == "scores")
        GameCenterManager::Instance()->OpenLeaderboard();
    else if (wish == "achievements")
        GameCenterManager::Instance()->OpenAchievements();
    else if (wish == "save")
        CloudSaveManager::Instance()->PerformSaveToCloud();
    else if (wish == "load")
        CloudSaveManager::Instance()->PerformLoadFromCloud();
    else
        throw DriverError("the game service can't do " + wish);
    // Says that the request was made, not that it succeeded.
    return "asked for";
}

// Simulates the device's cloud storage for the player's progress.
static std::string PlayCloud(DriverArguments& arguments)
{
    const std::string behaviour = arguments.Text("BEHAVIOUR");
    if (behaviour != "keeps" && behaviour != "empty" && behaviour != "refuses")
        throw DriverError("no store " + behaviour);
    // The store lives inside the function object, so each cloud command begins with an empty one.
    // Answers are given during the call itself, before it returns to the game.
    NativeClass::SetOtherSide([behaviour, kept = std::string()](std::string_view, std::string_view method,
                                                                const NativeValues& values) mutable {
        // Uploads are kept and confirmed under every behaviour; the behaviours differ in what a
        // download brings. With keeps, a download before any upload fails just as with empty.
        if (method == "NxICloudUploadData")
        {
            kept = std::get<std::string>(values.front());
            NxICloudManager::ProgressUploaded();
        }
        else if (method == "NxICloudDownloadData" && behaviour == "refuses")
            NxICloudManager::LoginFailed();
        else if (method == "NxICloudDownloadData" && (behaviour == "empty" || kept.empty()))
            NxICloudManager::ProgressDownloadFailed();
        else if (method == "NxICloudDownloadData")
            NxICloudManager::ProgressDownloaded(kept);
        // The player counts as signed in even when the store refuses; other methods get no return
        // value.
        return method == "NxICloudIsLocalPlayerAuthenticated" ? std::optional<NativeValue>(true) : std::nullopt;
    });
    return behaviour;
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder(
        {"service", "scores|achievements|save|load",
         "opens a screen of the game service, or keeps the progress there or fetches it; it may sign in first",
         AskGameService}),
    DriverCommands::Adder(
        {"cloud", "keeps|empty|refuses",
         "plays the second store of progress: it gives back what it got, has nothing, or wants a sign-in", PlayCloud}),
};
