/*
 * Replaces a picture by the one at the same index in another language's list of names.
 * currentLanguageSprite must describe the picture now shown, because ChangeSprite looks the
 * picture up in it and updates it after the change.
 */
#include "render/LocaleSpriteChanger.h"

#include "core/LocalisationManager.h"
#include "render/FlatBaseSprite.h"

#include <algorithm>

void LocaleSpriteChanger::RefreshSpriteFonts()
{
    // Before the first change, the picture is taken to be one of the default language.
    if (currentLanguageSprite.languages.empty() || currentLanguageSprite.spritesNames.empty())
        currentLanguageSprite = defaultLanguagesSprite;

    const SystemLanguage spoken = LocalisationManager::Instance()->ChosenLanguage();
    const auto isForPlayer = [spoken](const LanguageSprite& sprite) {
        return std::ranges::find(sprite.languages, spoken) != sprite.languages.end();
    };
    // The default list comes first; if no list has the language, the picture stays as it is.
    if (isForPlayer(defaultLanguagesSprite))
        ChangeSprite(defaultLanguagesSprite);
    else if (const auto found = std::find_if(otheLanguagesSprites.begin(), otheLanguagesSprites.end(), isForPlayer);
             found != otheLanguagesSprites.end())
        ChangeSprite(*found);
}

void LocaleSpriteChanger::ChangeSprite(const LanguageSprite& target)
{
    if (!currentSprite->Region())
        return;
    const std::vector<std::string>& names = currentLanguageSprite.spritesNames;
    const auto shown = std::find(names.begin(), names.end(), currentSprite->Region()->name);
    if (shown == names.end() || names.size() != target.spritesNames.size())
        return;
    if (const std::string& name = target.spritesNames[static_cast<size_t>(shown - names.begin())]; name != *shown)
        currentSprite->SetSprite(name);
    // Must come last: `names` and `shown` refer to the contents of currentLanguageSprite.
    currentLanguageSprite = target;
}

void LocaleSpriteChanger::RefreshBelow(const SceneObject* top)
{
    for (LocaleSpriteChanger* changer : top->GetAllInChildren<LocaleSpriteChanger>(true))
        changer->RefreshSpriteFonts();
}
