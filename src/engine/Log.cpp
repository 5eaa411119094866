/*
 * Makes one line of each message, passes it to the listener and writes it to standard error. The
 * three public log methods differ only in the level they give to Write.
 */
#include "engine/Log.h"

#include "engine/SceneObject.h"

#include <algorithm>
#include <atomic>
#include <cstdio>

static std::function<void(LogLevel, std::string_view)> listener;
static std::atomic<int64_t> errorCount = 0;
static bool isQuiet = false;

static void Write(LogLevel level, std::string_view message, const SceneObject* about)
{
    if (level == LogLevel::Error)
        errorCount++;

    std::string line(message);
    // A line break inside the message would split it into several lines.
    std::replace(line.begin(), line.end(), '\n', ' ');
    if (about)
        line += " [" + about->Name() + "]";
    if (listener)
        listener(level, line);

    // Checked this late so that the listener still gets the messages that quiet mode keeps from
    // standard error.
    if (isQuiet && level != LogLevel::Error)
        return;
    // Indexed by level, so the order must match LogLevel. The listener's line has no such prefix.
    constexpr const char* starts[] = {"", "warning: ", "error: "};
    line = starts[static_cast<size_t>(level)] + line + "\n";
    std::fwrite(line.data(), 1, line.size(), stderr); // in one piece: other threads log too
}

void Log::Info(std::string_view message, const SceneObject* about) { Write(LogLevel::Info, message, about); }
void Log::Warning(std::string_view message, const SceneObject* about) { Write(LogLevel::Warning, message, about); }
void Log::Error(std::string_view message, const SceneObject* about) { Write(LogLevel::Error, message, about); }

void Log::SetListener(std::function<void(LogLevel, std::string_view)> newListener)
{
    listener = std::move(newListener);
}
int64_t Log::ErrorCount() { return errorCount; }
void Log::SetQuiet(bool value) { isQuiet = value; }
