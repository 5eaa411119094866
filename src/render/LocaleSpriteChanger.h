#pragma once

#include "core/SystemLanguage.h"
#include "engine/Component.h"

class FlatBaseSprite;

// The names of pictures with words in them, for one or more languages.
struct LanguageSprite
{
    std::vector<SystemLanguage> languages;
    std::vector<std::string> spritesNames; // the same pictures in the same order for every language

    REFLECT(LanguageSprite, languages, spritesNames)
};

// Replaces a sprite's picture by the one in the player's language.
class LocaleSpriteChanger : public Component
{
public:
    void OnEnable() override { RefreshSpriteFonts(); }
    void OnFirstFrame() override { RefreshSpriteFonts(); }
    void RefreshSpriteFonts();
    static void RefreshBelow(const SceneObject* top); // includes `top` itself and inactive objects
    void ChangeSprite(const LanguageSprite& target);

    // Template values
    Ref<FlatBaseSprite> currentSprite;
    LanguageSprite defaultLanguagesSprite;
    std::vector<LanguageSprite> otheLanguagesSprites;

private:
    LanguageSprite currentLanguageSprite;

    REFLECT(LocaleSpriteChanger, currentSprite, defaultLanguagesSprite, otheLanguagesSprites)
};
