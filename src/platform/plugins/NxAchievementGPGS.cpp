#include "platform/plugins/NxAchievementGPGS.h"

#include "core/CustomDebug.h"
#include "platform/plugins/NxSocialGPGS.h"

std::string NxNativeAchievement::ToString() const
{
    return CustomDebug::Format(
        "[NxNativeAchievement] id={0}, name={1}, desc={2}, xpValue={3}, state={4}, type={5}, lastUpdatedTimestamp={6}, "
        "steps={7}/{8}, revealedImageUri={9}, unlockedImageUri={10}",
        {id, name, description, std::to_string(xpValue), std::string(EnumName(state)), std::string(EnumName(type)),
         std::to_string(lastUpdatedTimestamp), std::to_string(currentSteps), std::to_string(totalSteps),
         revealedImageUri, unlockedImageUri});
}

NxAchievementGPGS::NxAchievementGPGS(const NxNativeAchievement& achievement)
    : id(achievement.id),
      title(achievement.name),
      achievedDescription(achievement.description),
      lastReportedDate(DateOfGPGS(achievement.lastUpdatedTimestamp)),
      points(static_cast<int32_t>(achievement.xpValue)),
      currentSteps(achievement.currentSteps),
      totalSteps(achievement.totalSteps),
      state(achievement.state),
      type(achievement.type)
{
    percentCompleted = CalculatePercentCompleted();
}

double NxAchievementGPGS::CalculatePercentCompleted() const
{
    if (!IsIncremental())
        return completed() ? 100 : 0;
    return totalSteps > 0 ? 100.0 * currentSteps / totalSteps : 0;
}

void NxAchievementGPGS::ReportProgress(std::function<void(bool)> callback) const
{
    if (!IsIncremental())
        NxSocialGPGS::Instance().ReportProgress(id, percentCompleted, std::move(callback));
    else if (callback)
        callback(false);
}
