#pragma once

#include "core/SystemLanguage.h"
#include "engine/Component.h"

class FlatBaseSprite;

// A picture with words in it, in its variants.
struct LanguageSprite
{
    std::vector<SystemLanguage> languages;
    std::vector<std::string> spritesNames; // in the same order for every language

    REFLECT(LanguageSprite, languages, spritesNames)
};

// Shows the variant for the player's language.
class LocaleSpriteChanger : public Component
{
public:
    void OnEnable() override { RefreshSpriteFonts(); }
    void OnFirstFrame() override { RefreshSpriteFonts(); }
    void RefreshSpriteFonts();
    static void RefreshBelow(const SceneObject* top); // all there, inactive ones too
    void ChangeSprite(const LanguageSprite& target);

    // Template values
    Ref<FlatBaseSprite> currentSprite;
    LanguageSprite defaultLanguagesSprite;
    std::vector<LanguageSprite> otheLanguagesSprites;

private:
    LanguageSprite currentLanguageSprite;

    REFLECT(LocaleSpriteChanger, currentSprite, defaultLanguagesSprite, otheLanguagesSprites)
};
