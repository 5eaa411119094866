#pragma once

#include <algorithm>
#include <string>
#include <string_view>

// Sound keys that are written in the code. Tables contain further keys.
#define ANNOUNCER_KEYS(KEY)                                                                                            \
    KEY(BULLSEYE, "bullseye")                                                                                          \
    KEY(HEADSHOT, "headshot")                                                                                          \
    KEY(BRUTALITY, "brutality")                                                                                        \
    KEY(FATALITY, "fatality")                                                                                          \
    KEY(FINISH_HIM, "finish_him")                                                                                      \
    KEY(FINISH_HER, "finish_her")                                                                                      \
    KEY(KNOCKOUT, "knockout")                                                                                          \
    KEY(PLAYER_ONE_CHOOSE, "player_one_choose")                                                                        \
    KEY(PLAYER_TWO_CHOOSE, "player_two_choose")                                                                        \
    KEY(WIN, "win")                                                                                                    \
    KEY(LOSE, "lose")

#define IN_GAME_KEYS(KEY)                                                                                              \
    KEY(APPLE_DESTROY, "apple_destroy")                                                                                \
    KEY(COINS_POWER_UP_DESTROY, "coins_power_up_destroy")                                                              \
    KEY(ALIEN_PROBE_SHOT, "alien_probe_shot")                                                                          \
    KEY(ALIEN_PROBE_IDLE, "alien_probe_idle")                                                                          \
    KEY(TURTLE_SHELL_GROUND_ROLL1, "turtle_shell_ground_roll1")                                                        \
    KEY(TURTLE_SHELL_GROUND_ROLL2, "turtle_shell_ground_roll2")                                                        \
    KEY(TURTLE_SHELL_GROUND_ROLL3, "turtle_shell_ground_roll3")                                                        \
    KEY(TURTLE_SHELL_GROUND_HIT, "turtle_shell_ground_hit")                                                            \
    KEY(TURTLE_SHELL_ACTIVATION, "turtle_shell_activation")                                                            \
    KEY(ACID_BOTTLE_CORROSION, "acid_bottle_corrosion")                                                                \
    KEY(MJOLNIR_ACTIVATION_GROUND_HIT, "mjolnir_activation_ground_hit")                                                \
    KEY(MJOLNIR_GROUND_COLLISION, "mjolnir_ground_collision")                                                          \
    KEY(CHAINSAW_CHARACTER_PIERCE, "chainsaw_character_pierce")                                                        \
    KEY(CHAINSAW_GROUND_MAIN_HIT, "chainsaw_ground_main_hit")                                                          \
    KEY(LASER_SWORD_BLADE_GROUND_HIT, "laser_sword_blade_ground_hit")                                                  \
    KEY(LASER_SWORD_OFF, "laser_sword_off")                                                                            \
    KEY(LASER_SWORD_CHARACTER_HIT, "laser_sword_character_hit")                                                        \
    KEY(CHARACTER_HIT_BONES, "character_hit_bones")                                                                    \
    KEY(CHARACTER_HIT_BODY, "character_hit_body")                                                                      \
    KEY(CHARACTER_GROUND_DRAG, "character_ground_drag")                                                                \
    KEY(CHARACTER_WOMAN_PAIN, "character_woman_pain")                                                                  \
    KEY(CHARACTER_MAN_BEEFY_PAIN, "character_man_beefy_pain")                                                          \
    KEY(FIRE_START, "fire_start")                                                                                      \
    KEY(SATELLITE_CHARACTER_COLLISION, "satellite_character_collision")                                                \
    KEY(PICKAXE_FATALITY_EXPLODE, "pickaxe_fatality_explode")                                                          \
    KEY(FIRE_SHURIKEN_FATALITY_EXPLODE, "fire_shuriken_fatality_explode")                                              \
    KEY(MAGIC_SKULL_FATALITY_EXPLODE, "magic_skull_fatality_explode")                                                  \
    KEY(MAGIC_SKULL_FATALITY_GHOST, "magic_skull_fatality_ghost")                                                      \
    KEY(SLINGSHOT_FATALITY_DOOR_CREACK, "slingshot_fatality_door_creak")                                               \
    KEY(CROWBAR_FATALITY_CRAB_CRAWL, "crowbar_fatality_crab_crawl")                                                    \
    KEY(BURNING_BALL_GROUND_HIT, "burning_ball_ground_hit")                                                            \
    KEY(ARROW_FIREWORK_MAIN_EXPLOSION, "arrow_firework_main_explosion")                                                \
    KEY(ARROW_FIREWORK_IDLE, "arrow_firework_idle")                                                                    \
    KEY(TRIDENT_FOUNTAIN_START, "trident_fountain_start")                                                              \
    KEY(TRIDENT_FATALITY_FOUNTAIN_INCREASE, "trident_fatality_fountain_increase")                                      \
    KEY(RAINBOW_CAT_MAIN_EXPLOSION, "rainbow_cat_main_explosion")                                                      \
    KEY(RAINBOW_CAT_ACTIVATION_1, "rainbow_cat_activation_1")                                                          \
    KEY(RAINBOW_CAT_ACTIVATION_2, "rainbow_cat_activation_2")                                                          \
    KEY(RAINBOW_CAT_CREATE_1, "rainbow_cat_create_1")                                                                  \
    KEY(RAINBOW_CAT_CREATE_2, "rainbow_cat_create_2")                                                                  \
    KEY(JELLYFISH_SHOCK, "jellyfish_shock")                                                                            \
    KEY(PROPELLER_CHARACTER_HIT, "propeller_character_hit")                                                            \
    KEY(DUBSTEP_GRENADE_EXPLOSION, "dubstep_grenade_explosion")                                                        \
    KEY(JOKER_GRENADE_FLYING, "joker_grenade_flying")                                                                  \
    KEY(JOKER_GRENADE_FATALITY_EAT, "joker_grenade_fatality_eat")                                                      \
    KEY(JOKER_GRENADE_FATALITY_EAT_FINISHED, "joker_grenade_fatality_eat_finished")                                    \
    KEY(JOKER_GRENADE_FATALITY_EXPLODE, "joker_grenade_fatality_explode")                                              \
    KEY(SATELLITE_FLYING, "satellite_flying")                                                                          \
    KEY(FROZEN_SPEAR_CHARACTER_PIERCE_1, "frozen_spear_character_pierce_1")                                            \
    KEY(FROZEN_SPEAR_CHARACTER_PIERCE_2, "frozen_spear_character_pierce_2")                                            \
    KEY(FROZEN_SPEAR_CHARACTER_PIERCE_3, "frozen_spear_character_pierce_3")                                            \
    KEY(FROZEN_SPEAR_PIERCE, "frozen_spear_pierce")                                                                    \
    KEY(FROZEN_SPEAR_FATALITY_START_1, "frozen_spear_fatality_start_1")                                                \
    KEY(FROZEN_SPEAR_FATALITY_START_2, "frozen_spear_fatality_start_2")                                                \
    KEY(FROZEN_SPEAR_FATALITY_FREEZE, "frozen_spear_fatality_freeze")                                                  \
    KEY(FROZEN_SPEAR_FATALITY_EXPLODE_1, "frozen_spear_fatality_explode_1")                                            \
    KEY(FROZEN_SPEAR_FATALITY_EXPLODE_2, "frozen_spear_fatality_explode_2")                                            \
    KEY(FROZEN_SPEAR_FATALITY_EXPLODE_3, "frozen_spear_fatality_explode_3")                                            \
    KEY(FROZEN_SPEAR_FATALITY_EXPLODE_4, "frozen_spear_fatality_explode_4")                                            \
    KEY(FROZEN_SPEAR_FATALITY_EXPLODE_5, "frozen_spear_fatality_explode_5")                                            \
    KEY(FATALITY_START, "fatality_start")                                                                              \
    KEY(FATALITY_FIRE_START, "fatality_fire_start")                                                                    \
    KEY(FATALITY_ACID, "fatality_acid")                                                                                \
    KEY(FATALITY_ACID_NORMAL_MAN, "fatality_acid_normal_man")                                                          \
    KEY(FATALITY_FIRE_MAIN, "fatality_fire_main")                                                                      \
    KEY(FATALITY_ELECTRICITY, "fatality_electricity")                                                                  \
    KEY(FATALITY_BREAK, "fatality_break")                                                                              \
    KEY(FATALITY_PULSE, "fatality_pulse")                                                                              \
    KEY(FATALITY_FIRE_BEEFY_MAN, "fatality_fire_beefy_man")                                                            \
    KEY(CARD_ACTIVATION, "card_activation")                                                                            \
    KEY(WATERMELON_COLLISION_1, "watermelon_collision_1")                                                              \
    KEY(TRASH_CAN_GROUND_HIT_2, "trash_can_ground_hit_2")                                                              \
    KEY(MAGIC_ARROW_ACTIVATION_1, "magic_arrow_activation_1")                                                          \
    KEY(MAGIC_ARROW_ACTIVATION_2, "magic_arrow_activation_2")                                                          \
    KEY(MAGIC_ARROW_FATALITY_1, "magic_arrow_fatality_1")                                                              \
    KEY(MAGIC_ARROW_FATALITY_2, "magic_arrow_fatality_2")                                                              \
    KEY(PLASMA_GRENADE, "plasma_grenade")                                                                              \
    KEY(CLEAVER_IDLE, "cleaver_idle")                                                                                  \
    KEY(ROCKET_SHOOT, "rocket_shoot")                                                                                  \
    KEY(ROCKET_FLY, "rocket_fly")                                                                                      \
    KEY(ROCKET_ACTIVATION, "rocket_activation")                                                                        \
    KEY(ROCKET_EXPLOSION, "rocket_explosion")                                                                          \
    KEY(MEAT_CHARACTER_HIT, "meat_character_hit")                                                                      \
    KEY(BRICK_GROUND_HIT, "brick_ground_hit")                                                                          \
    KEY(BOOMERANG_ACTIVATION, "boomerang_activation_flying")                                                           \
    KEY(MEDALLION_GROUND_HIT, "chain_drop")                                                                            \
    KEY(SPINNER_IDLE, "spinner_idle")                                                                                  \
    KEY(SPINNER_ACTIVATION_START, "spinner_activation_start")                                                          \
    KEY(SPINNER_ACTIVATION_IDLE, "spinner_activation_idle")                                                            \
    KEY(SPINNER_HIT_CHARACTER, "spinner_hit_character")                                                                \
    KEY(SPINNER_FATALITY_IDLE, "spinner_fatality_idle")                                                                \
    KEY(RACCOON_FATALITY_EXPLODE, "raccoon_fatality_explode")                                                          \
    KEY(RACCOON_FATALITY_ACTIVATE, "raccoon_fatality_jetpack")                                                         \
    KEY(RACCOON_FATALITY_JUMP, "raccoon_fatality_jump")                                                                \
    KEY(WITCH_FATALITY, "witch_fatality")                                                                              \
    KEY(TURKEYS_FATALITY, "turkeys_fatality")                                                                          \
    KEY(EGG_CREATE, "egg_create")                                                                                      \
    KEY(TURKEY_EGG_HIT, "turkey_egg_hit")                                                                              \
    KEY(TURKEY_HIT, "turkey_hit")                                                                                      \
    KEY(TURKEY_IDLE, "turkey_idle")                                                                                    \
    KEY(CANDY_TRIDENT_BUBBLES, "candy_trident_bubbles")                                                                \
    KEY(CANDY_TRIDENT_SHARK_JUMP, "candy_trident_shark_jump")                                                          \
    KEY(CANDY_TRIDENT_SHARK_BITE, "candy_trident_shark_bite")                                                          \
    KEY(MJOLNIR_UPGRADED_LIGHTNING, "mjolnir_upgraded_brutality_lightning")                                            \
    KEY(FLAG_UPGRADED_MOON_FLYING, "flag_upgraded_moon_flying")                                                        \
    KEY(FLAG_UPGRADED_MOON_COLLISION, "flag_upgraded_moon_collision")                                                  \
    KEY(TRASHCAN_UPGRADED_ROLLING, "trashcan_upgraded_car_rolling")                                                    \
    KEY(TRASHCAN_UPGRADED_EXPLOSION, "trashcan_upgraded_car_collision")                                                \
    KEY(HOODED_ARCHER_BRUTALITY_EXPLOSION, "hooded_archer_brutality_explode")                                          \
    KEY(HOODED_ARCHER_BRUTALITY_FLYING, "hooded_archer_brutality_flying")                                              \
    KEY(HOODED_ARCHER_COLLISION, "hooded_archer_collision")                                                            \
    KEY(AXE_UPGRADED_BRUTALITY_FLYING, "axe_upgraded_brutality_flying")                                                \
    KEY(AXE_UPGRADED_BRUTALITY_COLLISION, "axe_brutality_collision")                                                   \
    KEY(SHOTGUN_BIKE_RIDING, "fatality_shotgun_bike_drive_sound")                                                      \
    KEY(JACKHAMMER_FATALITY_DRILL, "fatality_jackhammer_drill")                                                        \
    KEY(JACKHAMMER_FATALITY_BLOOD, "blood_fountain_loop")                                                              \
    KEY(RESPAWN, "respawn")                                                                                            \
    KEY(SHOTGUN_ACTIVATION, "shotgun_activation")                                                                      \
    KEY(BIRD_HIT, "bird_hit")                                                                                          \
    KEY(HIT_WOOD, "hit_wood")                                                                                          \
    KEY(CHARACTER_MAN_PAIN, "character_man_pain")                                                                      \
    KEY(CHARACTER_MAN_PLUMPY_PAIN, "character_man_plumpy_pain")                                                        \
    KEY(HEARTBEAT, "heartbeat")                                                                                        \
    KEY(TIME_SLOWS, "time_slows")                                                                                      \
    KEY(CROWD_GASP, "crowd_gasp")

#define MUSIC_KEYS(KEY)                                                                                                \
    KEY(THEME_MAIN, "theme_main")                                                                                      \
    KEY(THEME_RESULT_SCREEN, "theme_result_screen")                                                                    \
    KEY(THEME_MENU_SCREEN, "theme_menu_screen")                                                                        \
    KEY(THEME_MENU_SCREEN_RADIO, "theme_menu_screen_radio")

#define UI_KEYS(KEY)                                                                                                   \
    KEY(BUTTON_CLICK, "button")                                                                                        \
    KEY(NO_MONEY, "no_money")                                                                                          \
    KEY(AIM_PULL, "aim_pull")                                                                                          \
    KEY(SCROLL, "scroll")                                                                                              \
    KEY(PAUSE_MENU_APPEAR, "pause_menu_appear")                                                                        \
    KEY(COINS_CHANGING, "coins_changing")                                                                              \
    KEY(GEMS_CHANGING, "gems_changing")                                                                                \
    KEY(COINS_GET_LITTLE, "coins_get_little")                                                                          \
    KEY(COINS_GET_MIDDLE, "coins_get_middle")                                                                          \
    KEY(COINS_GET_MANY, "coins_get_many")                                                                              \
    KEY(GIFT_COINS, "gift_coins")                                                                                      \
    KEY(GIFT_CHEST, "gift_chest")                                                                                      \
    KEY(VS_SCREEN_APPEAR, "vs_screen_appear")                                                                          \
    KEY(VS_SCREEN_TOWER_SHIFT, "vs_screen_tower_shift")                                                                \
    KEY(VS_SCREEN_LITTLE_SHIFT, "vs_screen_little_shift")                                                              \
    KEY(VS_SCREEN_OPEN_AVATAR, "vs_screen_open_avatar")                                                                \
    KEY(VS_SCREEN_DEFEAT_AVATAR, "vs_screen_defeat_avatar")                                                            \
    KEY(ACHIEVEMENT, "achievement")                                                                                    \
    KEY(ACHIEVEMENT_BULL_HEAD, "achievement_bull_head")                                                                \
    KEY(ROULETTE_START, "roulette_start")                                                                              \
    KEY(ROULETTE_SPIN, "roulette_spin")                                                                                \
    KEY(ROULETTE_WIN, "roulette_win")                                                                                  \
    KEY(PROGRESS_BAR_FILLING, "progress_bar_filling")                                                                  \
    KEY(PROGRESS_BAR_FILLED, "progress_bar_filled")                                                                    \
    KEY(PROPOSAL_APPEAR, "proposal_appear")                                                                            \
    KEY(PROPOSAL_TIMER_TICK, "proposal_timer_tick")                                                                    \
    KEY(DAILY_FIRST_VICTORY, "daily_first_victory")                                                                    \
    KEY(CHEST_LOCK_OPEN, "chest_lock_open")                                                                            \
    KEY(CHEST_OPEN, "chest_open")                                                                                      \
    KEY(MODE_UNLOCKED, "mode_unlocked")                                                                                \
    KEY(FINISH_HIM_APPEAR, "finish_him_appear")                                                                        \
    KEY(BUY_CHARACTER, "buy_character")                                                                                \
    KEY(BUY_CHARACTER_COMMON, "buy_character_common")                                                                  \
    KEY(BUY_CHARACTER_RARE, "buy_character_rare")                                                                      \
    KEY(CHOOSE_CHARACTER, "choose_character")                                                                          \
    KEY(CHOOSE_CHARACTER_ADD, "choose_character_additional")                                                           \
    KEY(CROWD_GLEE, "crowd_glee")                                                                                      \
    KEY(CROWD_GLEE_LOW_VOLUME, "crowd_glee_low_volume")                                                                \
    KEY(CROWD_LOOP, "crowd_loop")                                                                                      \
    KEY(CHEST_JUMP_FINISH, "chest_jump_finish")                                                                        \
    KEY(WIN_ADDITIONAL, "win_additional")                                                                              \
    KEY(LOSE_ADDITIONAL, "lose_additional")                                                                            \
    KEY(TUTORIAL_CONGRATULATIONS, "tutorial_congratulations")                                                          \
    KEY(BRUTALITY_SIGN, "brutality_sign")

#define DECLARE_KEY(NAME, key) inline constexpr std::string_view NAME = key;
namespace AudioKeys
{
namespace Announcer
{
ANNOUNCER_KEYS(DECLARE_KEY)
}
namespace InGame
{
IN_GAME_KEYS(DECLARE_KEY)
}
namespace Music
{
MUSIC_KEYS(DECLARE_KEY)
}
namespace UI
{
UI_KEYS(DECLARE_KEY)
}

#define LIST_KEY(NAME, key) key,
inline constexpr std::string_view All[] = {ANNOUNCER_KEYS(LIST_KEY) IN_GAME_KEYS(LIST_KEY) MUSIC_KEYS(LIST_KEY)
                                               UI_KEYS(LIST_KEY)};
#undef LIST_KEY
} // namespace AudioKeys
#undef DECLARE_KEY
#undef ANNOUNCER_KEYS
#undef IN_GAME_KEYS
#undef MUSIC_KEYS
#undef UI_KEYS

// The key of a sound. A string literal must be one of the keys above, otherwise the code doesn't compile.
class SoundKey : public std::string_view
{
public:
    template <size_t length>
    consteval SoundKey(const char (&key)[length]) : std::string_view(key)
    {
        if (std::ranges::find(AudioKeys::All, *this) == std::end(AudioKeys::All))
            ThereIsNoSuchSound();
    }
    constexpr SoundKey(std::string_view key) : std::string_view(key) {}
    SoundKey(const std::string& key) : std::string_view(key) {}

private:
    static void ThereIsNoSuchSound(); // never defined; its name appears in the compiler's error
};
