#pragma once

#include "PairedRooms.h"

#include "engine/Maths.h"

#include <functional>

// One match between two devices, each a process of its own, and what each device has seen of it.

constexpr int32_t messageKinds = 17;

// What one device has seen. Frames are counted from just before the search for the opponent.
struct Seen
{
    bool isMain, isOver, hasStopped; // hasStopped: its process ended properly
    int32_t loser; // 1: the left fighter, 2: the right one, 0: nobody yet
    float health[2];
    char scene[40]; // the finishing scene's name
    int32_t deathFrame, frames;
    bool isBrokenOff; // the connection ended while `loser` was still 0
    int32_t errorLines;
    char firstError[160];
    int64_t messages[messageKinds], bytes[messageKinds];
    int32_t turns;
    float places[80]; // x of each standing fighter at each change of turn
    int32_t fallFrames, hangingFrames; // hangingFrames: a fighter stood still in mid-fall
    struct Fall
    {
        bool hasBegun;
        Vector3 place;
        float way; // units moved in the last frame
        int32_t stillFrames;
    } falls[2];
    int32_t hits;
    float leaps[40]; // units by which each hit message moves the weapon; negative: the opponent's weapon
    int32_t refusedMessages;
    char firstRefused[160];

    // Mostly used in matches in which one device drops out:
    double lossTime; // seconds; set only on the device that drops out
    bool wasDecided; // at lossTime, the match was over or in a finishing scene
    double newsTime; // seconds; when a popup reported the broken connection; 0: never
    bool wasOwnLine; // the popup blamed this device's own connection
    bool isStuck; // at the end, neither the result nor the menu shows, or the match still exists
};

// How and when one of the two devices drops out.
struct Loss
{
    enum Way
    {
        None,
        Killed, // the program ends without notice
        CutOff, // its connection breaks
        Frozen, // the program stands still for a while
        Background // the player switches to another program
    };
    enum Moment
    {
        InBattle,
        Finishing, // a beaten fighter awaits the last blow
        InScene,
        Decided
    };
    Way way = None;
    int side = 0;
    Moment moment = InBattle;
    int32_t delay = 0; // frames from the start of `moment`
};

// Plays one match and fills seen[0] and seen[1], one for each device. Messages travel over `line`, or through the
// online service if it is null.
void PlayMatch(int number, const Line* line, Seen* seen, const Loss& loss = {}, bool isFilmed = false);

// Plays one side of a match in a game that is already running. The other side has the other end of the socket.
void PlayMatchOver(int socket, int number, int side);

bool WithService(const std::function<bool()>& play); // runs `play` with a local online service
