#include "online/MessageFlow.h"

#include <algorithm>
#include <utility>

static bool IsPose(std::string_view message) { return message.starts_with("{\"messageType\":12,"); }
static bool IsLeft(std::string_view pose) { return pose.ends_with("true}}"); }

void MessageFlow::Add(std::string message)
{
    if (IsPose(message))
        waitingPoses[IsLeft(message)]++;
    waiting.push_back(std::move(message));
}

void MessageFlow::BeginStep()
{
    constexpr float slowest = 0.15f, fastest = 3, inertia = 0.6f;
    const auto ahead = static_cast<float>(std::max(waitingPoses[0], waitingPoses[1]));
    const bool isFallOver = !waiting.empty() && !IsPose(waiting.back()); // a different message has followed the poses
    const float wanted = std::clamp(ahead / store, isFallOver ? 1 : slowest, fastest);
    speed = wanted + (speed - wanted) * inertia;

    progress += speed;
    duePoses = {};
    for (; progress >= 1 && static_cast<float>(duePoses[0]) < ahead; progress--)
        duePoses = {duePoses[0] + 1, duePoses[1] + 1};
    progress = std::min(progress, 1.0f);
}

std::optional<std::string> MessageFlow::Next()
{
    if (waiting.empty())
        return {};
    if (IsPose(waiting.front()))
    {
        const bool side = IsLeft(waiting.front());
        if (duePoses[side] == 0)
            return {};
        duePoses[side]--;
        waitingPoses[side]--;
    }
    std::string message = std::move(waiting.front());
    waiting.pop_front();
    return message;
}

std::deque<std::string> MessageFlow::TakeAll()
{
    waitingPoses = {};
    return std::exchange(waiting, {});
}
