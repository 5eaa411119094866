#include "online/MessageFlow.h"

#include <utility>

static bool IsPose(std::string_view message) { return message.starts_with("{\"messageType\":12,"); }

void MessageFlow::Add(std::string message)
{
    waitingPoses += IsPose(message);
    waiting.push_back(std::move(message));
}

void MessageFlow::BeginFrame()
{
    isTold[0] = isTold[1] = false;
    if (waitingPoses == 0)
        heldFrames = 0;
    else if (!isFlowing)
        isFlowing = waitingPoses >= kept || ++heldFrames > static_cast<int32_t>(kept);
}

std::optional<std::string> MessageFlow::Next()
{
    if (waiting.empty())
    {
        isFlowing = false;
        return {};
    }
    if (IsPose(waiting.front()))
    {
        const bool isLeft = waiting.front().ends_with("true}}");
        if (!isFlowing || (isTold[isLeft] && waitingPoses <= 4 * kept))
            return {};
        isTold[isLeft] = true;
        waitingPoses--;
    }
    std::string message = std::move(waiting.front());
    waiting.pop_front();
    return message;
}

std::deque<std::string> MessageFlow::TakeAll()
{
    waitingPoses = 0;
    return std::exchange(waiting, {});
}
