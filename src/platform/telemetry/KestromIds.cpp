/*
 * Defines the fixed telemetry words and translates a game type into the word that reports use for
 * it. The words are constants built from literals, while the translation consults the Mode table
 * and, for ladder modes only, the tournament difficulty. Input that fits no word ends as
 * GameMode::INVALID, so a caller gets a usable reference in every case.
 */
#include "platform/telemetry/KestromIds.h"

#include "core/GameType.h"
#include "duel/Mode.h"
#include "progression/TournamentManager.h"

#include <algorithm>

namespace KestromIds
{
// constexpr makes these constant-initialized, so code that runs during the start-up of other
// static objects can already use them.
constexpr Action Action::UPGRADE{"upgrade"}, Action::ACQUISITION{"acquisition"};
constexpr AdPhase AdPhase::REQUEST{"request"}, AdPhase::LOAD{"load"}, AdPhase::SHOW{"show"},
    AdPhase::CLICKED{"clicked"};
// ToString hands these texts out exactly as written, spaces and underscores included, so editing
// one changes what is reported.
constexpr AdReward AdReward::REMOVE_MISSES{"remove misses"}, AdReward::REVIVE{"revive"},
    AdReward::EXTEND_TIME{"extend time"}, AdReward::CHEST_ROULETTE{"chest_roulette"}, AdReward::COINS{"coins"},
    AdReward::CHARACTER{"try_character"};
constexpr AdType AdType::VIDEO_AD{"video_ad"}, AdType::INTERTITIAL{"interstitial"}, AdType::BANNER{"banner"};
constexpr Context Context::SOFT_PURCHASE{"soft_purchase"}, Context::CHEST_ROULETTE{"chest_roulette"},
    Context::DAILY_GIFT{"daily_gift"}, Context::GAME_PLAYED{"game_played"}, Context::ACHIEVEMENT{"achievement"},
    Context::UPGRADE_CHARACTER{"upgrade_character"}, Context::IN_APP_PURCHASE{"in_app_purchase"};
constexpr CurrencyMovement CurrencyMovement::SPENT{"spent"}, CurrencyMovement::EARNED{"earned"},
    CurrencyMovement::BOUGHT{"bought"};
constexpr CurrencyName CurrencyName::COINS{"coins"}, CurrencyName::GEMS{"gems"};
constexpr CustomProductIDs CustomProductIDs::REVIVE{"revive"}, CustomProductIDs::EXTEND_TIME{"extend time"};
constexpr GDPRClickResult GDPRClickResult::PRIVACY_POLICY{"privacy_policy"},
    GDPRClickResult::GAVE_AD_PERMISSION{"gave_ad_permission"},
    GDPRClickResult::DENIED_AD_PERMISSION{"denied_ad_permission"};
constexpr GDPRContext GDPRContext::PRIVACY_POLICY_WITH_AD_CONSENT{"privacy_policy_with_ad_consent"},
    GDPRContext::VIDEO_AD{"video_ad"}, GDPRContext::SETTINGS_POPUP{"settings_popup"}, GDPRContext::SETTINGS{"settings"};
constexpr GDPRStep GDPRStep::IMPRESSION{"impression"}, GDPRStep::CLICK{"click"};
constexpr GameMode GameMode::VS_ROBOT{"vs robot"}, GameMode::VS_FRIEND{"vs friend"},
    GameMode::TOURNMENT_EASY{"tournament easy"}, GameMode::TOURNMENT_NOMAL{"tournament normal"},
    GameMode::TOURNAMENT_LEGENDARY{"tournament legendary"}, GameMode::BIRDS_HUNT{"birds hunt"},
    GameMode::APPLE_SHOOTING{"apple shooting"}, GameMode::ONLINE_PVP{"online_pvp"},
    GameMode::INVALID{"invalid game mode"};
constexpr MatchEndReason MatchEndReason::WON{"won"}, MatchEndReason::LOST{"lost"}, MatchEndReason::LEFT{"left"},
    MatchEndReason::LEFT_MAIN_MENU{"left_main_menu"};
constexpr MatchResult MatchResult::WON{"won"}, MatchResult::LOST{"lost"};
constexpr Origin Origin::CHEST_ROULETTE{"chest_roulette"}, Origin::SOCIAL_SHARE{"social_share"},
    Origin::SOFT_PURCHASE{"soft_purchase"};
constexpr Placement Placement::CHARACTER_SELECTION{"character selection"}, Placement::POPUP_PACKAGE{"pop-up package"},
    Placement::IN_GAME{"in-game"}, Placement::END_GAME{"end game"}, Placement::MAIN_MENU{"main menu"},
    Placement::CURRENCY_SHOP{"currency shop"};
constexpr ProductFamily ProductFamily::CHARACTER{"character"}, ProductFamily::CHARACTER_UPGRADE{"character_upgrade"};

const GameMode& GameMode::GameTypeToGameMode(GameType gameType, TournamentDifficultType difficultType)
{
    // This check comes before Mode::Of, so the lookup only runs for a type that is in the list.
    if (std::ranges::count(Mode::Types(), gameType) == 0) // for example, several modes combined as bits
        return INVALID;
    const Mode& mode = Mode::Of(gameType);
    // Outside the ladder the difficulty is ignored and the mode brings its own word. A mode with
    // inStatistics unset gives INVALID.
    if (!mode.isLadder)
        return mode.inStatistics ? *mode.inStatistics : INVALID;
    // One ladder mode splits into three words by difficulty: Medium, for example, returns the word
    // with the text "tournament normal". A number outside the three named levels falls through to
    // INVALID.
    switch (difficultType)
    {
    case TournamentDifficultType::Easy: return TOURNMENT_EASY;
    case TournamentDifficultType::Medium: return TOURNMENT_NOMAL;
    case TournamentDifficultType::Hard: return TOURNAMENT_LEGENDARY;
    default: return INVALID;
    }
}
} // namespace KestromIds
