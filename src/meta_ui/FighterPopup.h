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
    // The panel with its fighter, for whose texts and buttons there is room from x = 563 to 907.
    InterfaceParts AddFighter(InterfaceParts& ui, const ScreenPlace& panelPlace, Vector2 feet);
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

    REFLECT(FighterPopup, fighter, characterName, characterDescription, flag)
};
