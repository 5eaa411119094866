/*
 * Turns the service's score records into the game's own type and sends scores back. The
 * constructor copies a record and converts its time with DateOfGPGS(), while ReportScore() passes
 * the value on to NxSocialGPGS.
 */
#include "platform/plugins/NxScoreGPGS.h"

#include "core/CustomDebug.h"
#include "platform/plugins/NxSocialGPGS.h"

std::string NxNativeScore::ToString() const
{
    return CustomDebug::Format(
        "[NxNativeScore] score = {0}, timestampMillis = {1}, displayScore = {2}, playerId = {3}, rank = {4}",
        {std::to_string(score), std::to_string(timestampMillis), displayScore, playerId, std::to_string(rank)});
}

NxScoreGPGS::NxScoreGPGS(std::string leaderboardID, const NxNativeScore& score)
    : leaderboardID(std::move(leaderboardID)),
      value(score.score),
      date(DateOfGPGS(score.timestampMillis)),
      formattedValue(score.displayScore),
      userID(score.playerId),
      rank(static_cast<int32_t>(score.rank))
{
}

void NxScoreGPGS::ReportScore(std::function<void(bool)> callback) const
{
    NxSocialGPGS::Instance().SubmitScore(value, leaderboardID, std::move(callback));
}

DateTime DateOfGPGS(int64_t milliseconds)
{
    constexpr int64_t lastMillisecond = 253'402'300'799'999; // of the year 9999
    // The range is checked before any conversion. 0 is still valid and gives the start of 1970 in
    // UTC, expressed as local time.
    if (milliseconds < 0 || milliseconds > lastMillisecond)
        return {};
    return {DateTime::ToLocal(DateTime::FromUnixMilliseconds(milliseconds))};
}
