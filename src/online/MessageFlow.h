#pragma once

#include <array>
#include <deque>
#include <optional>
#include <string>

// What the other device has said and this one hasn't heard yet. The poses of a lying fighter were sent one a step and
// arrive unevenly. So some are kept in store, and told faster or slower as the store fills and empties: a fall never
// stops in mid-air, and whatever was said between two poses keeps its place.
class MessageFlow
{
public:
    void Add(std::string message);
    void BeginStep();
    std::optional<std::string> Next(); // whose time has come in this step
    std::deque<std::string> TakeAll(); // also what its time hasn't come for

    float PoseProgress() const { return progress; } // of the way from the pose before the last one told to that one

private:
    static constexpr float store = 5; // poses that even out the line: each costs 20 ms

    std::deque<std::string> waiting;
    std::array<int32_t, 2> waitingPoses{}, duePoses{}; // of the right fighter and the left one
    float speed = 0; // poses a step
    float progress = 1;
};
