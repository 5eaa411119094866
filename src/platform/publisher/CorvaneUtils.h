#pragma once

#include <cstdint>
#include <string>

// What the publisher's services ask of the device.
namespace CorvaneUtils
{
int64_t GetUnixTimeSeconds();
int64_t GetUnixTimeMilliseconds();
bool isNetworkAvailable(); // as the simulated platform has it: the machine's own network doesn't count
bool IsOnlineOrSaysSo(); // to the player, who has touched what needs it

void SetGDPRConsentForThirdPartyProviders(bool isRelevant, bool targetedAds); // the device's advertisers

void ShareAll(const std::string& message, const std::string& link); // NxSharingManager tells how it ended

// Nothing identifies the player, and a desktop has no toasts.
inline bool IsAdvertisingIdInitialized() { return false; }
inline std::string GetAdvertisingId() { return ""; }
inline std::string GetPlatform() { return ""; }
inline std::string GetTimeZone() { return ""; }
inline std::string GetDeviceType() { return ""; }
inline std::string GetSystemArchitecture() { return ""; }
inline std::string GetStartNotificationId() { return ""; }
inline void SendToast(const std::string& /*message*/) {}
} // namespace CorvaneUtils
