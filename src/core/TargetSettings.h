#pragma once

#include "core/ScriptableSingleton.h"

#include <algorithm>

ENUM(TargetType, None = 0, Viveze = 1)

// What the game is built for: its names there, and what services gave it.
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

    const TargetInfo* InfoByType(TargetType type) const // none if it isn't built for that
    {
        const auto found = std::ranges::find(availableInfo, type, &TargetInfo::targetType);
        return found == availableInfo.end() ? nullptr : &*found;
    }

    REFLECT(TargetSettings, availableInfo)
};
