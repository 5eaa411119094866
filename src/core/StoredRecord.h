#pragma once

#include "core/CustomPlayerPrefs.h"
#include "core/Json.h"

// Records, lists and maps among the player's stored values. They lie there as JSON.
class StoredRecord
{
public:
    template <class T>
    static std::optional<T> Find(const std::string& key) // none if nothing is there, or nothing that can be read
    {
        return JsonConvert::DeserializeObject<T>(CustomPlayerPrefs::GetString(key));
    }

    template <class T>
    static T Get(const std::string& key) // then an empty one
    {
        return Find<T>(key).value_or(T());
    }

    template <class T>
    static void Set(const std::string& key, const T& value, bool saveImmediately = false)
    {
        CustomPlayerPrefs::SetString(key, Json::Serialize(value), saveImmediately);
    }
};
