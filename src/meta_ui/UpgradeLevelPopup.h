#pragma once

#include "engine/Routine.h"
#include "ui/GUIPopup.h"

enum class CharacterNameType : int32_t;
enum class EffectType : int32_t;
class FlatSprite;
class GUIButton;
class ShopItemCharacter;
class ShownFighter;

// Shows a fighter beside its next upgrade, which the player can buy for gems.
class UpgradeLevelPopup : public GUIPopup
{
public:
    static inline Event<ShopItemCharacter*> OnUpgraded;

    static SceneObject* MakeTemplate();
    static void Open(ShopItemCharacter* upgraded);

    void OnEnable() override;
    void Init(ShopItemCharacter* upgraded);

private:
    struct Look
    {
        Ref<ShownFighter> fighter;
        Ref<FlatSprite> weaponIcon;

        REFLECT(Look, fighter, weaponIcon)
    };
    static void ShowLook(const Look& look, CharacterNameType type);
    void ShowPrice(int32_t gems); // `gems`: how many the player has
    void UpgradeButton_OnClick();
    void ShowOverNext(EffectType effect);
    Routine CheerAndHide();

    Look now, next;
    Ref<GUIButton> upgradeButton;
    Ref<ShopItemCharacter> item;

    REFLECT(UpgradeLevelPopup, now, next, upgradeButton)
};
