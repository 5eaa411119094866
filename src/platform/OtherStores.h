#pragma once

#include <cstdint>
#include <string>

enum class ePlatforms : int32_t;

// Functions that only the platforms of other stores have. Here they do nothing.
class OtherStores
{
public:
    static void Hello() {}
    static void InitAdsLib(ePlatforms) {}
    static void CreateBanner(const std::string& /*unit*/, bool /*isOnTop*/, int32_t /*width*/, int32_t /*x*/,
                             int32_t /*y*/)
    {
    }
    static bool IsBannerCreated(const std::string& /*unit*/) { return true; }
    static void ShowBannerAfterLoaded() {}
    static void CreateGamePortal(const std::string& /*unit*/) {}
    static bool IsGamePortalAvailable(const std::string& /*unit*/) { return false; }
    static void ShowGamePortal() {}
    static void ShowGamePortalBannerNative(const std::string& /*unit*/) {}
    static void CloseGamePortalBannerNative() {}
    static void CheckShortcutInstalledNative() {}
    static void InstallShortcutNative() {}
};
