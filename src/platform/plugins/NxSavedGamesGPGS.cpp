/*
 * Keeps the player's saved values in a map in memory and exchanges the whole map with the platform
 * side as one JSON text. Initialize() comes first: it signs in if needed, registers the callbacks
 * and starts a load, whose reply arrives in TakeLoaded(). The getters and setters work on the map
 * alone, and changes reach the service only through Save(). Loading and saving do nothing until
 * IsAuthenticated() is true.
 */
#include "platform/plugins/NxSavedGamesGPGS.h"

#include "core/BoolText.h"
#include "core/Json.h"
#include "platform/plugins/NxSocialGPGS.h"

#include <cmath>
#include <limits>

static const NativeClass& classSavedGames()
{
    static const NativeClass instance("com.sorrelkit.NxSocialGPGS.NxSavedGamesGPGS");
    return instance;
}

void NxSavedGamesGPGS::Initialize()
{
    if (isInitialize)
        return;
    classSavedGames().CallStatic("NxSavedGamesGPGSInit");
    if (NxSocialGPGS::localUser().authenticated())
    {
        CustomDebug::Log("NxSavedGamesGPGS Initialized");
        // This must be set before LoadGameProgress(), which returns early while IsAuthenticated()
        // is false. The callbacks also have to be registered before the load that replies through
        // them.
        isInitialize = true;
        classSavedGames().CallStatic("NxSavedGamesGPGSSetCallbacks", std::function<void(bool)>(&TakeSaved),
                                     std::function<void(std::string)>(&TakeLoaded));
        LoadGameProgress();
    }
    else if (!std::exchange(hasTriedToSignIn, true))
    {
        CustomDebug::Log("Try Authenticate for Initialize NxSavedGamesGPGS");
        NxSocialGPGS::localUser().Authenticate([](bool isSuccess) {
            if (isSuccess)
                Initialize();
        });
    }
}

// Being signed in isn't enough: the player must also have granted both permissions. They are asked
// for anew at each call.
bool NxSavedGamesGPGS::IsAuthenticated()
{
    return isInitialize && NxSocialGPGS::HasPermission(NxGooglePermission::DriveAppFolder) &&
           NxSocialGPGS::HasPermission(NxGooglePermission::GamesLite);
}

// ---- Loading and saving ----

void NxSavedGamesGPGS::LoadGameProgress()
{
    if (!IsAuthenticated())
        return;
    CustomDebug::Log("Load GameProgress");
    classSavedGames().CallStatic("NxSavedGamesGPGSLoadGameProgress");
}

// Replaces the whole map, so values that were set but not saved before the reply are lost. Text
// that can't be parsed leaves an empty map and isLoaded false. The event comes last so that its
// listeners see the new state.
void NxSavedGamesGPGS::TakeLoaded(const std::string& text)
{
    CustomDebug::Log("JSONGameProgressLoaded");
    auto loaded = JsonConvert::DeserializeObject<std::map<std::string, JsonValue>>(text);
    isLoaded = loaded.has_value();
    gameProgress = std::move(loaded).value_or(std::map<std::string, JsonValue>());
    OnProgressLoad(isLoaded);
}

void NxSavedGamesGPGS::Save()
{
    // Without permission, nothing is sent and OnProgressSaved isn't raised.
    if (!IsAuthenticated())
        return;
    CustomDebug::Log("Save GameProgress");
    classSavedGames().CallStatic("NxSavedGamesGPGSSaveGameProgress", JsonConvert::SerializeObject(gameProgress));
}

void NxSavedGamesGPGS::TakeSaved(bool isSaved)
{
    CustomDebug::Log("GameProgressSaved " + BoolText(isSaved));
    OnProgressSaved(isSaved);
}

// ---- Values ----

static std::optional<double> ToNumber(const JsonValue& value)
{
    // Numeric types are interchangeable for the getters: a value set as the int 3 is read as 3.0
    // by GetFloat() and as true by GetBool(). Texts and dates give no number.
    if (const auto* isTrue = value.As<bool>())
        return *isTrue ? 1 : 0;
    if (const auto* whole = value.As<int32_t>())
        return *whole;
    if (const auto* single = value.As<float>())
        return *single;
    if (const auto* number = value.As<double>())
        return *number;
    return {};
}

static std::optional<double> NumberAt(const std::map<std::string, JsonValue>& values, const std::string& key)
{
    const auto found = values.find(key);
    return found == values.end() ? std::nullopt : ToNumber(found->second);
}

double NxSavedGamesGPGS::GetDouble(const std::string& key, double fallback)
{
    return NumberAt(gameProgress, key).value_or(fallback);
}

float NxSavedGamesGPGS::GetFloat(const std::string& key, float fallback)
{
    return static_cast<float>(GetDouble(key, fallback));
}

bool NxSavedGamesGPGS::GetBool(const std::string& key, bool fallback) { return GetDouble(key, fallback) != 0; }

int32_t NxSavedGamesGPGS::GetInt(const std::string& key, int32_t fallback)
{
    constexpr double greatest = std::numeric_limits<int32_t>::max();
    // Rounds to the nearest whole number, by default with halves going to the even one: 2.5 gives
    // 2 and 3.5 gives 4.
    const double number = std::nearbyint(GetDouble(key, fallback));
    // The range is checked before the cast, because casting a double that doesn't fit is
    // undefined. 3e9 gives the fallback, and so does NaN, for which the comparison is false.
    return std::abs(number) <= greatest ? static_cast<int32_t>(number) : fallback;
}

DateTime NxSavedGamesGPGS::GetDateTime(const std::string& key, DateTime fallback)
{
    const auto found = gameProgress.find(key);
    // Only a value held as a DateTime counts. A text that looks like a date gives the fallback.
    const auto* date = found == gameProgress.end() ? nullptr : found->second.As<DateTime>();
    return date ? *date : fallback;
}

std::string NxSavedGamesGPGS::GetString(const std::string& key, const std::string& fallback)
{
    const auto found = gameProgress.find(key);
    if (found == gameProgress.end())
        return fallback;
    if (const auto* text = found->second.As<std::string>())
        return *text;
    // Values that aren't text are converted, so the fallback is used only for a missing key: a
    // date becomes ISO text, and the int 5 becomes "5".
    const auto* date = found->second.As<DateTime>();
    return date ? date->ToIso() : JsonConvert::SerializeObject(found->second);
}

void NxSavedGamesGPGS::Set(const std::string& key, JsonValue value, bool saveServerImmediately)
{
    // The map has to change first, since Save() sends its current content. Without saving, the
    // change stays in memory until a later Save().
    gameProgress.insert_or_assign(key, std::move(value));
    if (saveServerImmediately)
        Save();
}

void NxSavedGamesGPGS::SetBool(const std::string& key, bool value, bool save) { Set(key, value, save); }
void NxSavedGamesGPGS::SetInt(const std::string& key, int32_t value, bool save) { Set(key, value, save); }
void NxSavedGamesGPGS::SetFloat(const std::string& key, float value, bool save) { Set(key, value, save); }
void NxSavedGamesGPGS::SetDouble(const std::string& key, double value, bool save) { Set(key, value, save); }
void NxSavedGamesGPGS::SetDateTime(const std::string& key, DateTime value, bool save) { Set(key, value, save); }
void NxSavedGamesGPGS::SetString(const std::string& key, const std::string& value, bool save) { Set(key, value, save); }

void NxSavedGamesGPGS::DeleteKey(const std::string& key)
{
    // Unlike the setters, deleting saves at once. A key that doesn't exist causes no request.
    if (gameProgress.erase(key) > 0)
        Save();
}

void NxSavedGamesGPGS::DeleteAll()
{
    if (gameProgress.empty())
        return;
    gameProgress.clear();
    Save();
}
