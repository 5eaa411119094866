#pragma once

#include <cstdint>
#include <string>

// Functions of the device, such as its clock and network connection.
namespace CorvaneUtils
{
int64_t GetUnixTimeSeconds();
int64_t GetUnixTimeMilliseconds();
bool isNetworkAvailable(); // the simulated connection, not the machine's real one
bool IsOnlineOrSaysSo(); // if offline, also shows the player a notice

void SetGDPRConsentForThirdPartyProviders(bool isRelevant, bool targetedAds); // tells the device's ad services

void ShareAll(const std::string& message, const std::string& link); // NxSharingManager's events report the result

// These return nothing that could identify the player.
inline bool IsAdvertisingIdInitialized() { return false; }
inline std::string GetAdvertisingId() { return ""; }
inline std::string GetPlatform() { return ""; }
inline std::string GetTimeZone() { return ""; }
inline std::string GetDeviceType() { return ""; }
inline std::string GetSystemArchitecture() { return ""; }
inline std::string GetStartNotificationId() { return ""; }
inline void SendToast(const std::string& /*message*/) {}
} // namespace CorvaneUtils
