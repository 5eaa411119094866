#pragma once

#include "core/JsonValue.h"
#include "engine/Event.h"

#include <map>

// Named values that the game service stores together, as one saved game. Save() sends all of them.
class NxSavedGamesGPGS
{
public:
    static inline Event<bool> OnProgressLoad, OnProgressSaved; // whether it succeeded
    static inline Event<std::string> OnSavedGameLoad; // never raised: all values are loaded together

    static void Initialize(); // signs the player in if necessary, but only tries once
    static bool IsAuthenticated();
    static bool IsLoaded() { return isLoaded; }
    static void LoadGameProgress();
    static void Save();

    // These return `fallback` if the value is missing or can't be converted.
    static bool GetBool(const std::string& key, bool fallback = false);
    static int32_t GetInt(const std::string& key, int32_t fallback = 0);
    static float GetFloat(const std::string& key, float fallback = 0);
    static double GetDouble(const std::string& key, double fallback = 0);
    static DateTime GetDateTime(const std::string& key, DateTime fallback = {});
    static std::string GetString(const std::string& key, const std::string& fallback = "");

    static void SetBool(const std::string& key, bool value, bool saveServerImmediately = false);
    static void SetInt(const std::string& key, int32_t value, bool saveServerImmediately = false);
    static void SetFloat(const std::string& key, float value, bool saveServerImmediately = false);
    static void SetDouble(const std::string& key, double value, bool saveServerImmediately = false);
    static void SetDateTime(const std::string& key, DateTime value, bool saveServerImmediately = false);
    static void SetString(const std::string& key, const std::string& value, bool saveServerImmediately = false);

    static bool HasKey(const std::string& key) { return gameProgress.contains(key); }
    static void DeleteKey(const std::string& key);
    static void DeleteAll();

private:
    static void Set(const std::string& key, JsonValue value, bool saveServerImmediately);
    static void TakeLoaded(const std::string& text);
    static void TakeSaved(bool isSaved);

    static inline bool isInitialize = false, hasTriedToSignIn = false, isLoaded = false;
    static inline std::map<std::string, JsonValue> gameProgress;
};
