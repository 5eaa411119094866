#pragma once

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <poll.h>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <utility>

// The real online service, started for this machine alone.
class LocalService
{
public:
    // Waits until the service is ready or has failed to start. Without a folder, its data is deleted when it ends.
    // Without a port, it takes a free one.
    explicit LocalService(const std::string& folder = "", int wantedPort = 0)
    {
        int ends[2];
        if (pipe(ends) != 0)
            return;
        starter = fork();
        if (starter == 0)
        {
            dup2(ends[1], STDOUT_FILENO);
            close(ends[0]);
            close(ends[1]);
            setenv("HOST", "127.0.0.1", 1);
            setenv("PORT", std::to_string(wantedPort).c_str(), 1);
            execl("service/start", "service/start", folder.empty() ? nullptr : folder.c_str(), nullptr);
            std::_Exit(1);
        }
        close(ends[1]);
        output = fdopen(ends[0], "r");
        ReadPort();
    }
    LocalService(const LocalService&) = delete;
    ~LocalService() { End(SIGTERM); }

    int Port() const { return port; } // 0: it didn't start
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(port); }

    // Sends the signal to the service itself. Its start script then ends the database.
    void End(int signal)
    {
        if (starter <= 0)
            return;
        const std::string id = std::to_string(starter);
        std::ifstream children("/proc/" + id + "/task/" + id + "/children");
        pid_t service = starter;
        for (pid_t child; children >> child;)
            service = child; // the last child is the service
        kill(service, signal);
        waitpid(std::exchange(starter, 0), nullptr, 0);
        std::fclose(output);
    }

private:
    void ReadPort()
    {
        constexpr int longestSilence = 120'000; // ms
        std::setbuf(output, nullptr); // poll can't see lines that are already in a buffer
        pollfd news{.fd = fileno(output), .events = POLLIN, .revents = 0};
        for (char line[256]; port == 0 && poll(&news, 1, longestSilence) > 0 && std::fgets(line, sizeof line, output);)
            std::sscanf(line, "Overarm's online service listens on 127.0.0.1:%d", &port);
    }

    pid_t starter = 0;
    FILE* output = nullptr;
    int port = 0;
};
