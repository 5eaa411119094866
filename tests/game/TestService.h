#pragma once

#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/WebRequest.h"

#include <arpa/inet.h>
#include <functional>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

// Runs the game until isMet() is true, with a pause after each frame, since the service works in real time. Returns
// false if that takes too long.
template <class Condition>
bool AwaitService(Condition isMet)
{
    constexpr int patience = 30'000; // frames
    for (int frame = 0; frame < patience && !isMet(); frame++)
    {
        FrameLoop::Advance(Clock::fixedStep);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return isMet();
}

// A web service on this machine, whose answers come from the test. It calls `answering` on a thread of its own.
class TestService
{
public:
    struct Answer
    {
        int status = 200;
        std::string body = "{}";
    };
    // In place of a status: the service closes the connection without an answer, or keeps it open and never answers.
    static constexpr int breaksOff = 0, staysSilent = -1;
    // Only the order's method, token and body are set.
    using Answering = std::function<Answer(const WebRequest::Order&, const std::string& path)>;

    explicit TestService(Answering answering) : answering(std::move(answering))
    {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        bind(listener, reinterpret_cast<sockaddr*>(&address), length); // to any free port
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &length);
        listen(listener, 8);
        port = ntohs(address.sin_port);
        thread = std::thread([this] { Serve(); });
    }
    ~TestService()
    {
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }

    std::string Address() const { return "http://127.0.0.1:" + std::to_string(port); }

private:
    static std::string Between(const std::string& text, const std::string& begin, const std::string& end)
    {
        const size_t found = text.find(begin), from = found + begin.size();
        return found == text.npos ? "" : text.substr(from, text.find(end, from) - from);
    }

    void Serve()
    {
        std::vector<int> silent;
        for (int client; (client = accept(listener, nullptr, nullptr)) >= 0;)
        {
            const std::string gap = "\r\n\r\n";
            std::string request;
            char piece[4096];
            for (size_t size = gap.size(); request.size() < size || request.find(gap) == request.npos;)
            {
                const ssize_t count = recv(client, piece, sizeof piece, 0);
                if (count <= 0)
                    break;
                request.append(piece, static_cast<size_t>(count));
                if (const size_t head = request.find(gap); head != request.npos)
                    size = head + gap.size() +
                           static_cast<size_t>(std::atoi(Between(request, "Content-Length: ", "\r").c_str()));
            }
            const size_t body = std::min(request.find(gap), request.size() - gap.size()) + gap.size();
            const Answer answer = answering({.method = request.substr(0, request.find(' ')),
                                             .body = request.substr(body),
                                             .token = Between(request, "Bearer ", "\r")},
                                            Between(request, " ", " "));
            if (answer.status == staysSilent)
            {
                silent.push_back(client);
                continue;
            }
            const std::string text = "HTTP/1.1 " + std::to_string(answer.status) +
                                     " \r\nConnection: close\r\nContent-Length: " + std::to_string(answer.body.size()) +
                                     gap + answer.body;
            if (answer.status != breaksOff)
                send(client, text.data(), text.size(), MSG_NOSIGNAL);
            close(client);
        }
        for (const int client : silent)
            close(client);
    }

    const Answering answering;
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    uint16_t port = 0;
    std::thread thread;
};
