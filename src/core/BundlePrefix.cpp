#include "core/BundlePrefix.h"

#include "core/TargetSettings.h"

const std::string& BundlePrefix::BundleID()
{
    static const std::string identifier = [] {
        const TargetInfo* target = TargetSettings::Instance()->InfoByType(TargetType::Viveze);
        return target ? target->bundleID : "";
    }();
    return identifier;
}

static size_t SecondDot(std::string_view identifier)
{
    const size_t first = identifier.find('.');
    return first == identifier.npos ? first : identifier.find('.', first + 1);
}

std::string BundlePrefix::CompanyPart(std::string_view identifier)
{
    const size_t dot = SecondDot(identifier);
    return dot == identifier.npos ? "" : std::string(identifier.substr(0, dot));
}

std::string BundlePrefix::AppPart(std::string_view identifier)
{
    const size_t dot = SecondDot(identifier);
    return dot == identifier.npos ? "" : std::string(identifier.substr(dot + 1));
}

std::string BundlePrefix::PrefixBundleID() { return std::string(BundleID()) += DOT_SUFFIX; }
std::string BundlePrefix::PrefixLeaderboardID() { return PrefixBundleID() += LEADERBOARD_SUFFIX; }
std::string BundlePrefix::PrefixAchievementID() { return PrefixBundleID() += ACHIEVEMENT_SUFFIX; }
