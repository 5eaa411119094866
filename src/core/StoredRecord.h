#pragma once

#include "core/CustomPlayerPrefs.h"
#include "core/Json.h"

// Stores records, lists and maps as JSON in CustomPlayerPrefs.
class StoredRecord
{
public:
    template <class T>
    static std::optional<T> Find(const std::string& key) // none if there is no readable value
    {
        return JsonConvert::DeserializeObject<T>(CustomPlayerPrefs::GetString(key));
    }

    template <class T>
    static T Get(const std::string& key) // a default T if there is no readable value
    {
        return Find<T>(key).value_or(T());
    }

    template <class T>
    static void Set(const std::string& key, const T& value, bool saveImmediately = false)
    {
        CustomPlayerPrefs::SetString(key, Json::Serialize(value), saveImmediately);
    }
};
