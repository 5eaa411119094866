#include "engine/Trouble.h"

#include "engine/FrameLoop.h"
#include "engine/Log.h"

#include <SDL.h>
#include <algorithm>
#include <csignal>
#include <mutex>
#include <stdexcept>
#include <utility>
#include <vector>

static std::mutex guard; // protects the variables below
static std::vector<std::string> known, untold;
static bool hasEndedGame = false;

void Trouble::Report(std::string_view text)
{
    {
        const std::lock_guard lock(guard);
        if (std::find(known.begin(), known.end(), text) != known.end())
            return;
        known.emplace_back(text);
        untold.emplace_back(text);
    }
    Log::Error(text);
}

void Trouble::EndGame(std::string_view text)
{
    Report(text);
    {
        const std::lock_guard lock(guard);
        hasEndedGame = true;
    }
    FrameLoop::Quit(); // the exception alone may not end the game, since routines catch exceptions
    throw std::runtime_error(std::string(text));
}

bool Trouble::HasEndedGame()
{
    const std::lock_guard lock(guard);
    return hasEndedGame;
}

void Trouble::TellAll()
{
    std::vector<std::string> texts;
    {
        const std::lock_guard lock(guard);
        texts = std::exchange(untold, {});
    }
    if (texts.empty())
        return;

    // These signals normally end the game after the current frame. No frame runs while a box is open, so they then end
    // the program directly.
    const auto onTerminate = std::signal(SIGTERM, SIG_DFL), onInterrupt = std::signal(SIGINT, SIG_DFL);
    for (const std::string& text : texts) // shows nothing without a display, but the log has the text
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, "Overarm", text.c_str(), nullptr);
    std::signal(SIGTERM, onTerminate);
    std::signal(SIGINT, onInterrupt);
}
