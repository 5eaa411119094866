#pragma once

#include <string>

// A page of the web, shown by the player's own browser.
class WebPage
{
public:
    // False if it isn't a page of the web. A desktop that can't show it leaves the player a word with the address.
    static bool Open(const std::string& address);
};
