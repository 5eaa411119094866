#include "core/CustomPlayerPrefs.h"

#include "core/DateTime.h"
#include "core/DeferredSave.h"
#include "engine/PreferencesStore.h"

#include <charconv>
#include <optional>
#include <utility>

void CustomPlayerPrefs::Save()
{
    if (DeferredSave* save = DeferredSave::Instance())
        save->Request();
    else
        SaveNow(); // the game is shutting down
}

void CustomPlayerPrefs::SaveAfterFrame()
{
    if (DeferredSave* save = DeferredSave::Instance())
        save->RequestAfterFrame();
    else
        SaveNow();
}

void CustomPlayerPrefs::SaveNow() { PreferencesStore::Save(); }

int32_t CustomPlayerPrefs::GetInt(const std::string& key, int32_t fallback)
{
    return PreferencesStore::GetInt(key, fallback);
}

float CustomPlayerPrefs::GetFloat(const std::string& key, float fallback)
{
    return PreferencesStore::GetFloat(key, fallback);
}

std::string CustomPlayerPrefs::GetString(const std::string& key, const std::string& fallback)
{
    return PreferencesStore::GetString(key, fallback);
}

bool CustomPlayerPrefs::GetBool(const std::string& key) { return GetInt(key) == 1; }

void CustomPlayerPrefs::SetInt(const std::string& key, int32_t value, bool saveImmediately)
{
    PreferencesStore::SetInt(key, value);
    if (saveImmediately)
        Save();
}

void CustomPlayerPrefs::SetFloat(const std::string& key, float value, bool saveImmediately)
{
    PreferencesStore::SetFloat(key, value);
    if (saveImmediately)
        Save();
}

void CustomPlayerPrefs::SetString(const std::string& key, const std::string& value, bool saveImmediately)
{
    PreferencesStore::SetString(key, value);
    if (saveImmediately)
        Save();
}

void CustomPlayerPrefs::SetBool(const std::string& key, bool value, bool saveImmediately)
{
    SetInt(key, value ? 1 : 0, saveImmediately);
}

bool CustomPlayerPrefs::HasKey(const std::string& key) { return PreferencesStore::HasKey(key); }

void CustomPlayerPrefs::DeleteKey(const std::string& key)
{
    PreferencesStore::DeleteKey(key);
    Save();
}

void CustomPlayerPrefs::DeleteAll()
{
    PreferencesStore::DeleteAll();
    Save();
}

// Dates are stored as the decimal digits of their packed form.

void CustomPlayerPrefs::SetDateTime(const std::string& key, int64_t localTicks, bool saveImmediately)
{
    SetString(key, std::to_string(DateTime{localTicks}.ToPacked()), saveImmediately);
}

static std::optional<DateTime> ParseDate(const std::string& text)
{
    int64_t number = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && stop == end ? DateTime::FromPacked(number) : std::nullopt;
}

int64_t CustomPlayerPrefs::GetDateTime(const std::string& key, int64_t fallback)
{
    const std::string text = GetString(key);
    if (text.empty())
        return fallback;
    const std::optional<DateTime> date = ParseDate(text);
    if (!date)
        CustomDebug::LogWarning("The date stored as " + key + " is damaged: " + text);
    return date.value_or(DateTime{fallback}).localTicks;
}
