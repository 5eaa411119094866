#pragma once

#include "PairedRooms.h"

#include "engine/Maths.h"

#include <functional>

// One match between two devices, each a process of its own, and what either has seen of it.

constexpr int32_t messageKinds = 17;

// What one device has seen. Frames count from the search.
struct Seen
{
    bool isMain, isOver, hasStopped; // the last: its process came to its end
    int32_t loser; // 1: the left fighter
    float health[2];
    char scene[40]; // the finishing one
    int32_t deathFrame, frames;
    bool isBrokenOff; // the other left before it was over here
    int32_t errorLines;
    char firstError[160];
    int64_t messages[messageKinds], bytes[messageKinds];
    int32_t turns;
    float places[80]; // x of both fighters at the begin of each turn
    int32_t fallFrames, hangingFrames; // in which a fighter fell, and in which he hung still meanwhile
    struct Fall
    {
        bool hasBegun;
        Vector3 place;
        float way; // units, of the last frame
        int32_t stillFrames;
    } falls[2];
    int32_t hits;
    float leaps[40]; // units that the weapon is put elsewhere at a hit; below 0: the opponent's
    int32_t refusedMessages;
    char firstRefused[160];

    // Of a match in which one device is lost
    double lossTime; // seconds, on that device
    bool wasDecided; // by then, or by a finishing scene
    double newsTime; // when a popup told of it
    bool wasOwnLine; // as it said
    bool isStuck; // at the end neither a result nor the menu is to be seen
};

// One of the two devices is lost.
struct Loss
{
    enum Way
    {
        None,
        Killed, // the program
        CutOff, // its line
        Frozen, // the program, for a while
        Background // the player turns to something else
    };
    enum Moment
    {
        InBattle,
        Finishing, // a fighter awaits his last blow
        InScene,
        Decided
    };
    Way way = None;
    int side = 0;
    Moment moment = InBattle;
    int32_t delay = 0; // frames after the begin of that
};

// A message takes its way over the line; without one through the service.
void PlayMatch(int number, const Line* line, Seen* seen, const Loss& loss = {}, bool isFilmed = false);

// One side of a match, in a game that is running already. The other one holds the socket's other end.
void PlayMatchOver(int socket, int number, int side);

bool WithService(const std::function<bool()>& play); // starts it, and ends it afterwards
