#pragma once

#include "core/ScriptableSingleton.h"

#include <algorithm>

ENUM(TargetType, None = 0, Viveze = 1)

// A platform that the game is built for: the game's names there, and its keys for external services.
struct TargetInfo
{
    TargetType targetType{};
    std::string appName, bundleID, iconsPath;
    std::string tapjoyID, supersonicAppKey, appLovinSDKKey, appsflyerAppID, appsflyerDevKey, facebookAppID, tapdaqAppID,
        tapdaqClientKey, tapdaqPlacementTag, tenjinApiKey;

    REFLECT(TargetInfo, targetType, appName, bundleID, iconsPath, tapjoyID, supersonicAppKey, appLovinSDKKey,
            appsflyerAppID, appsflyerDevKey, facebookAppID, tapdaqAppID, tapdaqClientKey, tapdaqPlacementTag,
            tenjinApiKey)
};

struct TargetSettings : ScriptableSingleton<TargetSettings>
{
    std::vector<TargetInfo> availableInfo;

    const TargetInfo* InfoByType(TargetType type) const // null if the game isn't built for it
    {
        const auto found = std::ranges::find(availableInfo, type, &TargetInfo::targetType);
        return found == availableInfo.end() ? nullptr : &*found;
    }

    REFLECT(TargetSettings, availableInfo)
};
