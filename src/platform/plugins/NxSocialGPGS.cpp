/*
 * Connects the game to the service by static calls to the platform side. Activate() registers the
 * single instance as the active service and initializes the platform side. Requests for lists pass
 * a callback that receives JSON text, which is parsed into native records and then converted to
 * the game's types. A reply that can't be parsed reaches the caller as an empty optional, while an
 * empty list counts as loaded.
 */
#include "platform/plugins/NxSocialGPGS.h"

#include "core/Json.h"

std::vector<AndroidManifestElement> NxGPGSSettings::AndroidManifestElements()
{
    return AndroidManifestElement::WithKey(Instance()->androidManifestElements, Instance()->appId);
}

NxSocialGPGS& NxSocialGPGS::Instance()
{
    static NxSocialGPGS instance;
    return instance;
}

NxSocialGPGS& NxSocialGPGS::Activate()
{
    CustomDebug::Log("Activate social for Android");
    NxSocialGPGS& instance = Instance();
    // The ID is copied before the call below, which sends it. Until then it is empty, and
    // GetServerAuthCode() returns an empty text.
    instance.webClientId = NxGPGSSettings::Instance()->webClientId;
    Active = &instance;
    CallStatic("NxSocialGPGSInit", instance.webClientId);
    return instance;
}

// ---- Achievements ----

void NxSocialGPGS::ReportProgress(const std::string& achievementId, double progress, std::function<void(bool)> callback)
{
    constexpr double whole = 100; // percent; partial progress can't be reported
    // Only exactly 100 unlocks the achievement. Other values, such as 99.5, send nothing, and the
    // callback gets false before this function returns.
    if (progress == whole)
        CallStatic("NxSocialGPGSUnlockAchievement", achievementId, std::move(callback));
    else if (callback)
        callback(false);
}

// Converts the service's records to the game's types.
template <class Own, class Native, class... Arguments>
static std::vector<Own> Converted(const std::vector<Native>& records, const Arguments&... arguments)
{
    std::vector<Own> converted;
    for (const Native& record : records)
        converted.emplace_back(arguments..., record);
    return converted;
}

void NxSocialGPGS::LoadAchievements(WhenLoaded<NxAchievementGPGS> callback)
{
    // With nobody to receive the result, no request is made.
    if (!callback)
        return;
    const auto take = [callback = std::move(callback)](const std::string& text) {
        const auto records = JsonConvert::DeserializeObject<std::vector<NxNativeAchievement>>(text);
        callback(records ? std::optional(Converted<NxAchievementGPGS>(*records)) : std::nullopt);
    };
    CallStatic("NxSocialGPGSLoadAchievements", std::function<void(std::string)>(take));
}

// ---- Leaderboards ----

void NxSocialGPGS::ReportScore(int32_t score, const std::string& board, Action<bool> onFinished)
{
    // Shared because std::function requires a target that can be copied, as in
    // NxLocalUserGPGS::Authenticate().
    const auto finish = std::make_shared<Action<bool>>(std::move(onFinished));
    SubmitScore(score, board, [finish](bool isSuccess) { (*finish)(isSuccess); });
}

void NxSocialGPGS::SubmitScore(int64_t score, const std::string& leaderboardId, std::function<void(bool)> callback)
{
    CallStatic("NxSocialGPGSSubmitScore", score, leaderboardId, std::move(callback));
}

std::shared_ptr<NxLeaderboardGPGS> NxSocialGPGS::CreateLeaderboard() const
{
    // Must be a shared_ptr, because the board calls shared_from_this() when it loads. The caller
    // still has to set the `id`. The type and time scope are copied, so later changes to
    // LeaderboardConfig don't affect this board, and rowCount keeps its default of 25.
    const auto board = std::make_shared<NxLeaderboardGPGS>();
    board->configuration.leaderboardType = LeaderboardConfig.leaderboardType;
    board->configuration.timeScope = LeaderboardConfig.timeScope;
    return board;
}

void NxSocialGPGS::LoadScores(const std::string& leaderboardID, WhenLoaded<NxScoreGPGS> callback)
{
    LoadScores(leaderboardID, LeaderboardConfig, std::move(callback));
}

static int32_t GetNativeTimeSpan(TimeScope scope)
{
    // Today is sent as 0 and Week as 1. AllTime, and any number outside the enum, is sent as 2.
    return scope == TimeScope::Today || scope == TimeScope::Week ? static_cast<int32_t>(scope) : 2;
}

// For CurrentPlayer, the service sends one record, otherwise a list.
static std::optional<std::vector<NxNativeScore>> ReadScores(const std::string& text, NxLeaderboardType type)
{
    if (type != NxLeaderboardType::CurrentPlayer)
        return JsonConvert::DeserializeObject<std::vector<NxNativeScore>>(text);
    const auto own = JsonConvert::DeserializeObject<NxNativeScore>(text);
    // A single record becomes a list of one, so that callers can treat both kinds of reply alike.
    return own ? std::optional(std::vector{*own}) : std::nullopt;
}

void NxSocialGPGS::LoadScores(const std::string& id, const LeaderboardConfiguration& wanted,
                              WhenLoaded<NxScoreGPGS> callback)
{
    if (!callback)
        return;
    // The ID and type are copied because the reply can arrive after this call has returned, and
    // `wanted` may be a temporary, as in LoadLocalUserScore(). The type must be the requested one,
    // since it decides how the text is parsed.
    const auto take = [id, type = wanted.leaderboardType, callback = std::move(callback)](const std::string& text) {
        const auto records = ReadScores(text, type);
        callback(records ? std::optional(Converted<NxScoreGPGS>(*records, id)) : std::nullopt);
    };
    CallStatic("NxSocialGPGSLoadScores", id, wanted.leaderboardType, GetNativeTimeSpan(wanted.timeScope),
               wanted.rowCount, std::function<void(std::string)>(take));
}

// ---- Permissions ----

std::string NxSocialGPGS::GetServerAuthCode() const
{
    return IsRequestAuthCode() ? CallStatic<std::string>("NxSocialGPGSGetServerAuthCode") : "";
}

bool NxSocialGPGS::HasPermission(NxGooglePermission permission)
{
    return CallStatic<bool>("NxSocialGPGSHasPermission", permission);
}

void NxSocialGPGS::RequestPermission(NxGooglePermission permission, std::function<void(bool)> callback)
{
    CallStatic("NxSocialGPGSRequestPermission", permission, std::move(callback));
}
