#pragma once

#include <array>
#include <deque>
#include <optional>
#include <string>

// Messages that have arrived from the other device, but aren't handled yet. The poses of a falling fighter are sent
// once in each step, but arrive unevenly. To show a smooth fall, a few of them are kept in reserve, and are returned
// faster or slower as the reserve grows or shrinks. All messages keep their order.
class MessageFlow
{
public:
    void Add(std::string message);
    void BeginStep();
    std::optional<std::string> Next(); // the next message that is due in this step; none: no more are due
    std::deque<std::string> TakeAll(); // including messages that aren't due yet

    // Where to show the fighter between the last two poses that Next() has returned: 0 at the earlier, 1 at the later.
    float PoseProgress() const { return progress; }

private:
    static constexpr float store = 5; // number of poses in reserve; each adds a delay of 20 ms

    std::deque<std::string> waiting;
    std::array<int32_t, 2> waitingPoses{}, duePoses{}; // of the right fighter and the left one
    float speed = 0; // poses per step
    float progress = 1;
};
