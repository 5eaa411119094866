#include "engine/WebPage.h"
#include "engine/Files.h"
#include "engine/Log.h"

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <gtest/gtest.h>
#include <mutex>
#include <thread>
#include <unistd.h>

// Puts a script that records its arguments in place of xdg-open, the command that opens web pages.
class WebPageTest : public testing::Test
{
protected:
    void SetUp() override
    {
        std::filesystem::create_directories(folder);
        setenv("PATH", (folder.string() + ":" + path).c_str(), 1);
        Log::SetListener([this](LogLevel level, std::string_view line) {
            const std::lock_guard lock(guard);
            if (level == LogLevel::Error)
                errors.append(line);
        });
    }
    void TearDown() override
    {
        Log::SetListener(nullptr);
        setenv("PATH", path.c_str(), 1);
        std::filesystem::remove_all(folder);
    }

    void PutOpener(const std::string& result) const
    {
        const std::filesystem::path opener = folder / "xdg-open";
        std::ofstream(opener) << "#!/bin/sh\nprintf '%s|' \"$@\" >>" << opened << "\nexit " << result << "\n";
        std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
    }
    std::string Errors()
    {
        const std::lock_guard lock(guard);
        return errors;
    }
    static bool Await(const std::function<bool()>& isTrue)
    {
        for (int i = 0; i < 1000 && !isTrue(); i++)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        return isTrue();
    }

    const std::string path = std::getenv("PATH");
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("webpage" + std::to_string(getpid()));
    const std::filesystem::path opened = folder / "opened";
    std::mutex guard;
    std::string errors;
};

TEST_F(WebPageTest, AnAddressReachesTheBrowserAsItIs)
{
    const std::string address = "https://a.example/?q=1&r='$(touch x)' ;b";
    PutOpener("0");
    for (const char* noPage : {"", "file:///etc/passwd", "javascript:alert()", "--help", "a.example"})
        EXPECT_FALSE(WebPage::Open(noPage)) << noPage;
    EXPECT_TRUE(WebPage::Open(address));
    EXPECT_TRUE(Await([&] { return Files::ReadText(opened).value_or("") == address + "|"; }));
}

TEST_F(WebPageTest, WhoHasNoBrowserIsToldTheAddress)
{
    PutOpener("3");
    WebPage::Open("http://b.example/");
    EXPECT_TRUE(Await([&] { return Errors().find("http://b.example/") != std::string::npos; }));
}
