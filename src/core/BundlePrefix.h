#pragma once

#include <string>
#include <string_view>

// The application's identifier, such as "company.team.game", and names that are made from it.
class BundlePrefix
{
public:
    static constexpr std::string_view DOT_SUFFIX = ".", LEADERBOARD_SUFFIX = "gc.lb.", ACHIEVEMENT_SUFFIX = "gc.ach.";

    static const std::string& BundleID();
    static std::string BundleCompanyID() { return CompanyPart(BundleID()); }
    static std::string BundleAppID() { return AppPart(BundleID()); }
    static std::string PrefixBundleID();
    static std::string PrefixLeaderboardID();
    static std::string PrefixAchievementID();

    static std::string CompanyPart(std::string_view identifier); // the part before the second dot; empty without one
    static std::string AppPart(std::string_view identifier);     // the part after the second dot; empty without one
};
