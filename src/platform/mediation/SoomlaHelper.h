#pragma once

#include "platform/mediation/Reflection.h"

#include <utility>

namespace Cv::Ads
{
// A service that measures the revenue from ads. It needs the player's ID and the key of the game's account.
class SoomlaHelper
{
public:
    static inline std::string s_appKey; // empty: there is no account

    static void SetUserId(const std::string& id)
    {
        s_userId = id;
        if (!s_userId.empty() && !s_appKey.empty())
            Reflection::Invoke(service, "Initialize", s_appKey, s_userId, isDebugBuild);
    }
    static void SetGDPRStatus(bool consent)
    {
        if (std::exchange(s_userConsent, consent) != consent)
            Reflection::Invoke(service, "SetUserConsent", consent);
    }

private:
    static constexpr const char* service = "Soomla";
    static inline std::string s_userId;
    static inline bool s_userConsent = false;
};
} // namespace Cv::Ads
