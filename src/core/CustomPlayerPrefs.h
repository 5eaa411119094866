#pragma once

#include <cstdint>
#include <string>

// The player's stored values, by type. They count at once and reach the disk together, so that what was paid and what
// was paid for are never apart: one second of game time after the last request, or at the end of the frame for what the
// player has just earned.
class CustomPlayerPrefs
{
public:
    static int32_t GetInt(const std::string& key, int32_t fallback = 0);
    static float GetFloat(const std::string& key, float fallback = 0);
    static std::string GetString(const std::string& key, const std::string& fallback = "");
    static bool GetBool(const std::string& key);
    static int64_t GetDateTime(const std::string& key, int64_t fallback); // local ticks, as the clock gives them

    static void SetInt(const std::string& key, int32_t value, bool saveImmediately = false);
    static void SetFloat(const std::string& key, float value, bool saveImmediately = false);
    static void SetString(const std::string& key, const std::string& value, bool saveImmediately = false);
    static void SetBool(const std::string& key, bool value, bool saveImmediately = false);
    static void SetDateTime(const std::string& key, int64_t localTicks, bool saveImmediately = false);

    static bool HasKey(const std::string& key);
    static void DeleteKey(const std::string& key);
    static void DeleteAll();

    static void Save(); // soon: many requests in a row make one write
    static void SaveAfterFrame(); // by another thread, so that no frame waits for the disk
    static void SaveNow(); // before it returns: the game may end
};
