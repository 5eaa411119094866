#pragma once

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <string>
#include <sys/wait.h>

// A command of the shell that runs beside the test, which reads all that it writes.
class Command
{
public:
    explicit Command(const std::string& command) : pipe(popen(("echo $$; exec " + command + " 2>&1").c_str(), "r"))
    {
        process = std::stoi(ReadLine().value());
        output.clear();
    }
    ~Command()
    {
        if (pipe)
            End(SIGTERM);
    }
    Command(const Command&) = delete;
    Command& operator=(const Command&) = delete;

    // One of our programs, of the same build as the tests.
    static std::string Built(const std::string& name)
    {
        return "'" + (std::filesystem::read_symlink("/proc/self/exe").parent_path() / name).string() + "'";
    }

    // Waits for the next one. None once the command has ended.
    std::optional<std::string> ReadLine()
    {
        std::string line;
        int letter;
        while ((letter = std::fgetc(pipe)) != EOF && letter != '\n')
            line += static_cast<char>(letter);
        if (letter == EOF && line.empty())
            return {};
        output += line + "\n";
        return line;
    }
    const std::string& Output() const { return output; } // as far as it has been read

    // Both give its status as a shell does, also for a signal that has ended it.
    int AwaitEnd()
    {
        while (ReadLine())
            continue;
        const int status = pclose(pipe);
        pipe = nullptr;
        return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
    }
    int End(int signal)
    {
        kill(process, signal);
        return AwaitEnd();
    }

private:
    FILE* pipe;
    pid_t process = 0;
    std::string output;
};
