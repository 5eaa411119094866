#pragma once

#include "core/DateTime.h"
#include "engine/Reflect.h"

#include <functional>
#include <memory>
#include <string>

class Texture;

ENUM(NxAchievementState, Unlocked = 0, Revealed = 1, Hidden = 2)
ENUM(NxAchievementType, Standart = 0, Incremental = 1)

struct NxNativeAchievement
{
    std::string id, name, description;
    int64_t xpValue = 0;
    NxAchievementState state{};
    NxAchievementType type{};
    int64_t lastUpdatedTimestamp = 0; // ms since 1970, UTC
    int32_t currentSteps = 0, totalSteps = 0;
    std::string revealedImageUri, unlockedImageUri;

    std::string ToString() const;

    REFLECT(NxNativeAchievement, id, name, description, xpValue, state, type, lastUpdatedTimestamp, currentSteps,
            totalSteps, revealedImageUri, unlockedImageUri)
};

struct NxAchievementGPGS
{
    NxAchievementGPGS() = default;
    explicit NxAchievementGPGS(const NxNativeAchievement& achievement);

    bool IsIncremental() const { return type == NxAchievementType::Incremental; }
    bool hidden() const { return state == NxAchievementState::Hidden; }
    bool completed() const { return state == NxAchievementState::Unlocked; }
    const std::string& unachievedDescription() const { return achievedDescription; }
    std::shared_ptr<Texture> image() const { return nullptr; } // pictures aren't loaded
    double CalculatePercentCompleted() const;
    void ReportProgress(std::function<void(bool)> callback) const; // always fails for an incremental achievement

    std::string id, title, achievedDescription;
    double percentCompleted = 0;
    DateTime lastReportedDate;
    int32_t points = 0;
    int32_t currentSteps = 0, totalSteps = 0;
    NxAchievementState state{};
    NxAchievementType type{};
};
