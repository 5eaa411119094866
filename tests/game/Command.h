#pragma once

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <string>
#include <sys/wait.h>

// A shell command that runs at the same time as the test. The test can read all its output.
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

    // The quoted path of one of our programs, from the same build as the tests.
    static std::string Built(const std::string& name)
    {
        return "'" + (std::filesystem::read_symlink("/proc/self/exe").parent_path() / name).string() + "'";
    }

    // Waits for the next line of output. Returns none after the last one.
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

    // AwaitEnd() and End() return the exit status; if a signal ended the command, it is 128 plus the signal's number.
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
