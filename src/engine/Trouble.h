#pragma once

#include <string>
#include <string_view>

// What a player must know and can mend: a full disk, missing files. It goes to the log at once, and is told in a small
// window of the system's at the next TellAll, which the running game calls each frame. May be called on any thread.
class Trouble
{
public:
    static void Report(std::string_view text); // the game goes on; the same text is told once
    // The game can't go on without it: quits, and throws so that nothing builds on what isn't there.
    [[noreturn]] static void EndGame(std::string_view text);
    static bool HasEndedGame();

    static void TellAll(); // waits until each is read
};
