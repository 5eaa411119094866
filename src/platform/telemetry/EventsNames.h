/*
 * Keeps the event names as compile-time constants, so that a misspelt constant fails to compile
 * where a misspelt string would go unnoticed.
 */
#pragma once

#include <string_view>

// The names of marketing events.
namespace EventsNames
{
// The number in a name is part of the text, so a new threshold needs a constant of its own.
inline constexpr std::string_view SESSION_COUNT_3 = "session_count_3", SESSION_COUNT_10 = "session_count_10",
                                  SESSION_COUNT_15 = "session_count_15", SESSION_COUNT_20 = "session_count_20",
                                  SESSION_COUNT_30 = "session_count_30";
// The first name has no number; the others stand for single thresholds from 1 to 60.
inline constexpr std::string_view MATCHES_COUNT = "matches_count", MATCHES_COUNT_1 = "matches_count_1",
                                  MATCHES_COUNT_3 = "matches_count_3", MATCHES_COUNT_7 = "matches_count_7",
                                  MATCHES_COUNT_15 = "matches_count_15", MATCHES_COUNT_30 = "matches_count_30",
                                  MATCHES_COUNT_60 = "matches_count_60";
inline constexpr std::string_view INTERSTITIAL_SHOW = "interstitial_show", INTERSTITIAL_CLOSED = "interstitial_closed",
                                  VIDEO_SHOW = "video_show", VIDEO_CLOSED = "video_closed";
// The constants for declining are shortened to DECL, but their texts end in "decline".
inline constexpr std::string_view LIKE_POST_GET = "like_post_get", LIKE_POST_DECL = "like_post_decline",
                                  COMMENT_POST_GET = "comment_post_get", COMMENT_POST_DECL = "comment_post_decline";
} // namespace EventsNames
