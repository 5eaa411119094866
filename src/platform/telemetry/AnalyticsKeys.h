#pragma once

// The names of the events for an advertising network's 10th, 20th and 30th ad.
namespace AnalyticsKeys
{
using ShowCounts = const char* [3];
inline constexpr ShowCounts APPLOVIN_SHOW{"applovin_show_10_times", "applovin_show_20_times", "applovin_show_30_times"};
inline constexpr ShowCounts IRONSOURCE_SHOW{"ironsource_show_10_times", "ironsource_show_20_times",
                                            "ironsource_show_30_times"};
} // namespace AnalyticsKeys
