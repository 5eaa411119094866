#include "screens/MenuScreenScrollView.h"

#include "core/LocalisationManager.h"
#include "progression/ShopItemCharacter.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "render/ResourceManager.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIButton.h"
#include "ui/GUIRibbon.h"
#include "ui/InterfaceParts.h"
#include "ui/TwoLines.h"

// While the player scrolls, the texts change at once, but the figure only after restTime on the same head.
void MenuScreenScrollView::UpdateCharacterCharacteristics()
{
    constexpr float restTime = 0.5f; // seconds
    const ShopItemCharacter* item = SelectedItem();
    const GUICharacter* figure = SelectedFigure();
    if (!item || !figure)
        return;

    if (Owner()->IsActive())
    {
        avatarRoutine.Stop();
        avatarRoutine = ShowAvatar(std::exchange(isCharacterFirstSelection, false) ? 0 : restTime);
    }
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    const CharacterNameType type = item->CurrentNameType();
    characterName->label->SetText(spawner->GetCharacterLocalizedName(type));
    characterName->ribbon->SetSprite(PictureOf("ribbon", item->IsPremium() ? PartColour::Violet : PartColour::Amber));
    characterDescription->SetText(InTwoLines(spawner->GetCharacterLocalizedDescription(type)));
    weaponDescription->SetText(
        spawner->GetCharacterLocalizedWeaponDescription(type) + "\n" +
        LocalisationManager::GetTextByKey(GUICharacter::WeaponTextKey(figure->Weapon(), "power")));
    weaponName->SetText(GUICharacter::WeaponTextKey(figure->Weapon(), "name"));
    // SetSprite() would keep the icon's atlas loaded after another icon is shown.
    weaponIcon->SetPicture(figure->WeaponIconCollection(), figure->WeaponIconName());
}

Routine MenuScreenScrollView::ShowAvatar(float delay)
{
    MenuScreen_OnPlayButtonEnable(false);
    co_await Seconds(delay);
    MenuScreen_OnPlayButtonEnable(true);

    GUICharacter* figure = SelectedFigure();
    if (!figure)
        co_return;
    const CharacterNameType type = SelectedItem()->CurrentNameType();
    const bool isOtherKind = lastSelectedIndex < 0 ||
                             figures[static_cast<size_t>(lastSelectedIndex)]->IsAnimationResetNeeded() ||
                             figure->IsAnimationResetNeeded();
    OnWillChooseCharacter(type);
    figure->AddedAvatar(isOtherKind, GUICharacter::DefaultAvatar());
    OnDidChooseCharacter(type);
    figure->BeginRandomAnimations(true);
    KeepLoaded(type, figure);
    lastSelectedIndex = selectedIndex;
}

// Keeps the pictures of recently shown fighters in memory, so that they appear at once when selected again.
void MenuScreenScrollView::KeepLoaded(CharacterNameType type, const GUICharacter* figure)
{
    auto& loaded = charactersWithLoadedSpriteCollections;
    std::erase_if(loaded, [type](const LoadedCharacter& other) { return other.type == type; });
    loaded.push_back({type, figure->SkeletonAsset()});
    if (loaded.size() <= LOADED_CHARACTERS_SPRITE_COLLECTIONS_COUNT)
        return;
    ResourceManager::Instance()->UnloadCharacterSpriteCollections(loaded.front().type, 0.1f);
    loaded.erase(loaded.begin());
}

void MenuScreenScrollView::MenuScreen_OnStartSpecialIdleAnimations(bool isResetNeeded, bool isRandomNeeded)
{
    GUICharacter* figure = SelectedFigure();
    if (figure && figure->CharacterMode() == CharacterMode::Random)
        figure->StartSpecialIdleAnimations(isResetNeeded, isRandomNeeded);
}
