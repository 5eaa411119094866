#pragma once

#include <string>

// A page of the web, shown by the player's own browser.
class WebPage
{
public:
    // False if the address isn't http or https. If the desktop can't open the page, the player gets a message with the
    // address.
    static bool Open(const std::string& address);
};
