#include "engine/WebRequest.h"
#include "engine/WebSocket.h"

#include <chrono>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <string_view>
#include <thread>

constexpr auto silence = std::chrono::seconds(2);

// Replaces the system's function. For one host it behaves as if no name server answered; other hosts are looked up as
// usual.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* wanted, addrinfo** found)
{
    if (host && std::string_view(host) == "silent.test")
    {
        std::this_thread::sleep_for(silence);
        return EAI_AGAIN;
    }
    static const auto systems = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return systems(host, service, wanted, found);
}

TEST(NameServersTest, NobodyWaitsForSilentOnes)
{
    const auto start = std::chrono::steady_clock::now();
    EXPECT_FALSE(WebRequest("http://silent.test").IsDone()); // destroyed while it is still running
    WebSocket socket("ws://silent.test");
    EXPECT_FALSE(socket.Receive());
    EXPECT_FALSE(socket.IsClosed());
    EXPECT_LT(std::chrono::steady_clock::now() - start, silence);
}
