#pragma once

#include <cstdint>
#include <string>

// The player's stored values. All changes are written to disk together, so that a payment isn't saved without the
// purchase. Use SaveAfterFrame for what the player has just earned.
class CustomPlayerPrefs
{
public:
    static int32_t GetInt(const std::string& key, int32_t fallback = 0);
    static float GetFloat(const std::string& key, float fallback = 0);
    static std::string GetString(const std::string& key, const std::string& fallback = "");
    static bool GetBool(const std::string& key);
    static int64_t GetDateTime(const std::string& key, int64_t fallback); // local ticks, see DateTime

    static void SetInt(const std::string& key, int32_t value, bool saveImmediately = false);
    static void SetFloat(const std::string& key, float value, bool saveImmediately = false);
    static void SetString(const std::string& key, const std::string& value, bool saveImmediately = false);
    static void SetBool(const std::string& key, bool value, bool saveImmediately = false);
    static void SetDateTime(const std::string& key, int64_t localTicks, bool saveImmediately = false);

    static bool HasKey(const std::string& key);
    static void DeleteKey(const std::string& key);
    static void DeleteAll();

    static void Save(); // after a delay, so that many calls in a row cause only one write
    static void SaveAfterFrame(); // writes on another thread, so that no frame waits for the disk
    static void SaveNow(); // writes before it returns, for when the game may end
};
