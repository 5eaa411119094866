#pragma once

#include <functional>
#include <string>
#include <string_view>

class SceneObject;

enum class LogLevel
{
    Info,
    Warning,
    Error
};

// Writes each message as one line to standard error, with the name of the object that it is about.
class Log
{
public:
    static void Info(std::string_view message, const SceneObject* about = nullptr);
    static void Warning(std::string_view message, const SceneObject* about = nullptr);
    static void Error(std::string_view message, const SceneObject* about = nullptr);

    // `listener` gets every line from now on. An empty function ends this.
    static void SetListener(std::function<void(LogLevel, std::string_view)> listener);
    static int64_t ErrorCount();
    static void SetQuiet(bool value); // true: only errors are written to standard error
};
