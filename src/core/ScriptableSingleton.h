#pragma once

#include "core/CustomDebug.h"
#include "engine/Table.h"

#include <optional>
#include <utility>

// The settings in the table that is named after class T, read on first use and again after any table has changed.
template <class T>
class ScriptableSingleton
{
public:
    static std::string FileName() { return std::string(TypeInfoOf<T>()->name); }
    static bool DoesInstanceExist() { return Load(); }

    static T* Instance()
    {
        if (!Load())
        {
            CustomDebug::LogWarning("No instance of " + FileName() + " found, using default values");
            cachedInstance.emplace();
        }
        return &*cachedInstance;
    }

private:
    static bool Load()
    {
        if (std::exchange(edition, TableReader::Edition()) == TableReader::Edition())
            return cachedInstance.has_value();
        T instance;
        if (TableReader::ReadOwnRecord(Reflected(instance)))
            cachedInstance = std::move(instance);
        return cachedInstance.has_value();
    }

    static inline std::optional<T> cachedInstance;
    static inline uint32_t edition = 0; // TableReader::Edition() at the last read
};
