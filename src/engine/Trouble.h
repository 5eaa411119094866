#pragma once

#include <string>
#include <string_view>

// Tells the player of problems such as a full disk or missing files. A problem is logged at once, and shown in a
// message box by the next TellAll, which the running game calls in each frame. The other functions may be called on any
// thread.
class Trouble
{
public:
    static void Report(std::string_view text); // doesn't end the game; the same text is shown only once
    // Reports a problem that ends the game: makes it quit, and throws an exception to stop the caller.
    [[noreturn]] static void EndGame(std::string_view text);
    static bool HasEndedGame();

    static void TellAll(); // waits until the player has closed every message box
};
