#pragma once

#include <deque>
#include <optional>
#include <string>

// What the other device has said and this one hasn't heard yet. The poses of a lying fighter were sent one a step, so
// one a step is told, however unevenly they arrive; whatever was said between two of them keeps its place.
class MessageFlow
{
public:
    void Add(std::string message);
    void BeginFrame();
    std::optional<std::string> Next(); // whose time has come in this frame
    std::deque<std::string> TakeAll(); // also what its time hasn't come for

private:
    static constexpr size_t kept = 3; // poses that even out the line: each costs 20 ms at the begin of a fall

    std::deque<std::string> waiting;
    size_t waitingPoses = 0;
    bool isFlowing = false; // poses are told; otherwise they are gathered first
    bool isTold[2] = {}; // in this frame: the right fighter's pose, the left one's
    int32_t heldFrames = 0;
};
