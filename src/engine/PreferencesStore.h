#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <variant>

// The player's stored values. They are kept in memory, and Save writes them to the disk. The save before the newest is
// kept too, in case the newest is damaged.
class PreferencesStore
{
public:
    // With an empty folder name, values are only kept in memory. False if another running game uses the folder, or if
    // its files can't be read; the player is told.
    static bool Open(const std::string& folder);
    static void Close();
    static std::string Folder(); // empty: values are only kept in memory

    static int32_t GetInt(const std::string& key, int32_t fallback = 0);
    static float GetFloat(const std::string& key, float fallback = 0);
    static std::string GetString(const std::string& key, const std::string& fallback = "");
    static void SetInt(const std::string& key, int32_t value);
    static void SetFloat(const std::string& key, float value);
    static void SetString(const std::string& key, const std::string& value);
    static bool HasKey(const std::string& key);
    static void DeleteKey(const std::string& key);
    static void DeleteAll();

    static bool Save(); // false if it failed: the player is told, and the files stay as they were
    // Saves on another thread, since a disk takes longer than a frame. If the last save is still being written (see
    // IsWriting), this waits for it first.
    static void SaveInBackground();
    static bool IsWriting();
};
