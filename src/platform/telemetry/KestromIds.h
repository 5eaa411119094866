/*
 * Gives telemetry code a closed vocabulary that the compiler can check. Each kind of word is its
 * own type derived from Word, and its values are static constants that are passed by reference and
 * compared by address. Event and parameter names are plain string views instead, compared by their
 * characters. GameMode also offers the way from the game's own types to a word.
 */
#pragma once

#include <string_view>

// Declaring the enums with their underlying type is enough for the signature below and keeps their
// headers out of this one. The type has to stay the same as in the full definitions.
enum class GameType : int32_t;
enum class TournamentDifficultType : int32_t;

// The fixed words in telemetry events, one type for each kind of word. A word is identified by its address, so it can't
// be copied.
namespace KestromIds
{
// Holds a view and not a copy of the characters, so the text passed in must outlive the word.
// String literals do.
class Word
{
public:
    // explicit stops a bare string from turning into a word where a function expects one.
    explicit constexpr Word(std::string_view text) : text(text) {}
    // This also rules out an implicit move and carries over to the derived types. Functions
    // therefore take and return words by reference, and "auto mode = GameMode::INVALID" doesn't
    // compile.
    Word(const Word&) = delete;

    std::string_view ToString() const { return text; }

private:
    std::string_view text;
};

// The derived types add no data. They exist so that a function taking an Action rejects an
// AdPhase. The constants are only declared here, because Action is still incomplete inside its own
// body.
struct Action : Word
{
    using Word::Word;
    static const Action UPGRADE, ACQUISITION;
};

struct AdPhase : Word
{
    using Word::Word;
    static const AdPhase REQUEST, LOAD, SHOW, CLICKED;
};

struct AdReward : Word
{
    using Word::Word;
    static const AdReward REMOVE_MISSES, REVIVE, EXTEND_TIME, CHEST_ROULETTE, COINS, CHARACTER;
};

struct AdType : Word
{
    using Word::Word;
    static const AdType VIDEO_AD, INTERTITIAL, BANNER;
};

struct Context : Word
{
    using Word::Word;
    static const Context SOFT_PURCHASE, CHEST_ROULETTE, DAILY_GIFT, GAME_PLAYED, ACHIEVEMENT, UPGRADE_CHARACTER,
        IN_APP_PURCHASE;
};

struct CurrencyMovement : Word
{
    using Word::Word;
    static const CurrencyMovement SPENT, EARNED, BOUGHT;
};

struct CurrencyName : Word
{
    using Word::Word;
    static const CurrencyName COINS, GEMS;
};

struct CustomProductIDs : Word
{
    using Word::Word;
    static const CustomProductIDs REVIVE, EXTEND_TIME;
};

struct GDPRClickResult : Word
{
    using Word::Word;
    static const GDPRClickResult PRIVACY_POLICY, GAVE_AD_PERMISSION, DENIED_AD_PERMISSION;
};

struct GDPRContext : Word
{
    using Word::Word;
    static const GDPRContext PRIVACY_POLICY_WITH_AD_CONSENT, VIDEO_AD, SETTINGS_POPUP, SETTINGS;
};

struct GDPRStep : Word
{
    using Word::Word;
    static const GDPRStep IMPRESSION, CLICK;
};

struct GameMode : Word
{
    using Word::Word;
    // Returns a reference because words can't be copied, and INVALID where there is no match, so
    // there is no null to test for.
    static const GameMode& GameTypeToGameMode(GameType gameType, TournamentDifficultType difficultType);

    // INVALID has a text like the others, "invalid game mode". A caller that must not report it
    // has to compare the address with &GameMode::INVALID first.
    static const GameMode VS_ROBOT, VS_FRIEND, TOURNMENT_EASY, TOURNMENT_NOMAL, TOURNAMENT_LEGENDARY, BIRDS_HUNT,
        APPLE_SHOOTING, ONLINE_PVP, INVALID;
};

struct MatchEndReason : Word
{
    using Word::Word;
    static const MatchEndReason WON, LOST, LEFT, LEFT_MAIN_MENU;
};

struct MatchResult : Word
{
    using Word::Word;
    static const MatchResult WON, LOST;
};

// Two of these texts also occur in Context. They remain different objects, so an Origin never has
// the address of a Context.
struct Origin : Word
{
    using Word::Word;
    static const Origin CHEST_ROULETTE, SOCIAL_SHARE, SOFT_PURCHASE;
};

struct Placement : Word
{
    using Word::Word;
    static const Placement CHARACTER_SELECTION, POPUP_PACKAGE, IN_GAME, END_GAME, MAIN_MENU, CURRENCY_SHOP;
};

struct ProductFamily : Word
{
    using Word::Word;
    static const ProductFamily CHARACTER, CHARACTER_UPGRADE;
};

// The names of events and of their parameters
inline constexpr std::string_view Evt_init = "init", Evt_client_init = "client_init", Evt_session = "session",
                                  Evt_currency_flow = "currency_flow", Evt_character_action = "character_action",
                                  Evt_match = "match", Evt_advertising = "advertising",
                                  Evt_privacy_policy_consent = "privacy_policy_consent";
// A std::string_view doesn't convert to std::string by itself, so using one as a key of
// KestromImplementation::Parameters takes an explicit std::string(Param_country).
inline constexpr std::string_view Param_timestamp = "timestamp", Param_country = "country", Param_latitude = "latitude",
                                  Param_longitude = "longitude", Param_player_wins = "player_wins",
                                  Param_game_language = "game_language", Param_wallet_coins = "wallet_coins",
                                  Param_wallet_gems = "wallet_gems", Param_nb_characters = "nb_characters",
                                  Param_notification_id = "notification_id", Param_zeddle_content = "zeddle_content",
                                  Param_session_length = "session_length", Param_product_name = "product_name",
                                  Param_product_value = "product_value", Param_context = "context",
                                  Param_currency_name = "currency_name", Param_currency_amount = "currency_amount",
                                  Param_placement = "placement", Param_wallet_coins_before = "wallet_coins_before",
                                  Param_wallet_gems_before = "wallet_gems_before", Param_game_mode = "game_mode",
                                  Param_character = "character", Param_result = "result",
                                  Param_match_duration = "match_duration",
                                  Param_currency_movement = "currency_movement", Param_end_reason = "end_reason",
                                  Param_ad_type = "ad_type", Param_phase = "phase", Param_provider = "provider",
                                  Param_reward = "reward", Param_event_age = "event_age",
                                  Param_product_id = "product_id", Param_product_family = "product_family",
                                  Param_action = "action", Param_reference_id = "reference_id", Param_origin = "origin",
                                  Param_step = "step", Param_click_result = "click_result";
} // namespace KestromIds
