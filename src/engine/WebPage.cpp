#include "engine/WebPage.h"

#include "engine/Log.h"
#include "engine/Trouble.h"

#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

// Opens the address as the desktop does for a clicked link. This may last until the browser is closed.
static bool HasDesktopOpened(std::string address)
{
    std::string opener = "xdg-open";
    char* const command[] = {opener.data(), address.data(), nullptr};
    pid_t process = 0;
    int result = 0;
    return posix_spawnp(&process, command[0], nullptr, nullptr, command, environ) == 0 &&
           waitpid(process, &result, 0) == process && result == 0;
}

bool WebPage::Open(const std::string& address)
{
    if (!address.starts_with("https://") && !address.starts_with("http://"))
    {
        Log::Warning("Not a page of the web: " + address);
        return false;
    }
    std::thread([address] {
        if (!HasDesktopOpened(address))
            Trouble::Report("This desktop has no browser for the page " + address);
    }).detach();
    return true;
}
