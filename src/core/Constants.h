#pragma once

#include <string_view>

struct Constants
{
    struct ContantNumbers
    {
        static constexpr float EXPONENT = 2.71828f;
    };

    struct Prefs
    {
        static constexpr std::string_view INTRO_SCENE_PLAYED = "IntroScenePlayed";
        static constexpr std::string_view INTRO_SCENE_WAS_PLAYED_NOW = "IntroSceneWasPlayedNow";
    };

    struct Audio
    {
        static constexpr std::string_view AMBIENT_SOUNDS_FOLDER_NAME = "Ambient";
        static constexpr std::string_view HERO_SPEECH_FOLDER_NAME = "HeroSpeech";
    };

    // Placeholders in texts. LINE and COMMA are replaced when the texts are read, NUMBER when a text is shown. The
    // others are unused.
    struct LocalizationTags
    {
        static constexpr std::string_view LINE = "%tag_line%";
        static constexpr std::string_view COMMA = "%tag_comma%";
        static constexpr std::string_view USER = "%tag_user%";
        static constexpr std::string_view TARGET = "%tag_target%";
        static constexpr std::string_view TYPE = "%tag_type%";
        static constexpr std::string_view KEY = "%tag_key%";
        static constexpr std::string_view NUMBER = "%tag_number%";
        static constexpr std::string_view START_COLOR = "%tag_start_color%";
        static constexpr std::string_view END_COLOR = "%tag_end_color%";
    };

    struct TextColorTags // colour codes for FlatColoredText
    {
        static constexpr std::string_view GRAY = "^C666666FF";
        static constexpr std::string_view GREEN = "^C64B804FF";
        static constexpr std::string_view BLUE = "^C0EB0EAFF";
        static constexpr std::string_view YELLOW = "^CFFFF00FF";
        static constexpr std::string_view LIGHT_GRAY = "^CBBBBBBFF";
        static constexpr std::string_view LIGHT_GREEN = "^C439A04AA";
        static constexpr std::string_view LIGHT_GRAY_SECOND_VERSION = "^C666666AA";
        static constexpr std::string_view LIGHT_BLUE_SECOND_VERSION = "^C0EB0EAAA";
        static constexpr std::string_view PERKS_DESK_GRAY = "^C5778A6FF";
        static constexpr std::string_view WHITE = "^CFFFFFFFF";
    };
};
