#pragma once

#include "engine/Routine.h"
#include "meta_ui/ShownFighter.h"
#include "render/EffectType.h"
#include "ui/GUIPopup.h"
#include "ui/ScreenAnchor.h"

class FlatSprite;
class FlatTextMesh;
class GUIRibbon;
class ShopItemCharacter;

// A popup about one fighter, who stands on its left side under its name. What is asked stands on the right.
class FighterPopup : public GUIPopup
{
public:
    void OnFirstFrame() override; // without a fighter there is nothing to ask, and it goes

protected:
    struct Layout
    {
        ScreenPlace panel{186, 115, 764, 452};
        Vector2 feet{391, 497};
        float askedAt = 735; // the middle of what stands beside the fighter
        float lowest = 541;  // its lower end
        bool hasCloseButton = true;
    };
    // The panel with its fighter. What it returns holds the texts and buttons: beside the fighter, 344 wide, and below
    // it in an upright view.
    InterfaceParts AddFighter(InterfaceParts& ui, const Layout& layout);
    void ShowFighter(ShopItemCharacter* shown); // may be none
    void Celebrate(); // it is the player's now; then the popup goes
    void ThrowConfetti(EffectType effect);
    bool IsCelebrating() const { return celebration.IsRunning(); }

    // Template values
    Ref<ShownFighter> fighter;
    Ref<GUIRibbon> characterName;
    Ref<FlatTextMesh> characterDescription;
    Ref<FlatSprite> flag; // ordinary or premium

    Ref<ShopItemCharacter> item;

private:
    Routine CheerAndHide();

    Routine celebration;

    REFLECT_IN_SOURCE(FighterPopup)
};
