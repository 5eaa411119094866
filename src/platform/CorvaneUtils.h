#pragma once

#include <cstdint>
#include <string>

// What the publisher's services ask of the device.
namespace CorvaneUtils
{
int64_t GetUnixTimeSeconds();
int64_t GetUnixTimeMilliseconds();
bool isNetworkAvailable(); // as the simulated platform has it: the machine's own network doesn't count

// Nothing identifies the player, and a desktop has neither toasts nor a share sheet.
inline bool IsAdvertisingIdInitialized() { return false; }
inline std::string GetAdvertisingId() { return ""; }
inline void SendToast(const std::string& /*message*/) {}
inline void ShareAll(const std::string& /*message*/, const std::string& /*link*/) {}
inline void SetGDPRConsentForThirdPartyProviders(bool /*isRelevant*/, bool /*targetedAds*/) {}
} // namespace CorvaneUtils
