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

// A popup about one fighter, with its figure, name and description. Derived classes add the buttons.
class FighterPopup : public GUIPopup
{
public:
    void OnFirstFrame() override; // hides the popup if it has no fighter

protected:
    struct Layout
    {
        ScreenPlace panel{186, 115, 764, 452};
        Vector2 feet{391, 497};
        float askedAt = 735; // x of the middle of the texts and buttons beside the fighter
        float lowest = 541;  // y of the lowest button's lower edge
        bool hasCloseButton = true;
    };
    // Adds the panel with the fighter. Returns the area for texts and buttons: 344 units wide and beside the fighter,
    // or below it in an upright view.
    InterfaceParts AddFighter(InterfaceParts& ui, const Layout& layout);
    void ShowFighter(ShopItemCharacter* shown); // may be none
    void Celebrate(); // confetti and cheers, then the popup closes
    void ThrowConfetti(EffectType effect);
    bool IsCelebrating() const { return celebration.IsRunning(); }

    // Template values
    Ref<ShownFighter> fighter;
    Ref<GUIRibbon> characterName;
    Ref<FlatTextMesh> characterDescription;
    Ref<FlatSprite> flag; // a badge: ordinary or premium

    Ref<ShopItemCharacter> item;

private:
    Routine CheerAndHide();

    Routine celebration;

    REFLECT_IN_SOURCE(FighterPopup)
};
