#pragma once

#include "engine/Action.h"

#include <optional>
#include <string>
#include <vector>

namespace Cv::Ads
{
// Delays calls to an advertising service until it is connected.
class TapjoyHelper
{
public:
    static constexpr const char* service = "Tapjoy";

    static void InvokeWhenConnected(Action<> success, Action<> failure = nullptr)
    {
        waiting.push_back({std::move(success), std::move(failure)});
        if (isConnected)
            Connected(*isConnected);
    }

    // Also called by the service
    static void Connected(bool hasSucceeded)
    {
        isConnected = hasSucceeded;
        for (auto& [success, failure] : std::exchange(waiting, {}))
            (hasSucceeded ? success : failure)();
    }

private:
    struct Waiting
    {
        Action<> success, failure;
    };
    static inline std::optional<bool> isConnected; // none until the service has answered
    static inline std::vector<Waiting> waiting;
};
} // namespace Cv::Ads
