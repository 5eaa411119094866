#pragma once

#include "engine/Component.h"

enum class CharacterNameType : int32_t;
class FlatSlicedSprite;
class FlatSprite;
class FlatTextMesh;
class InterfaceParts;

// One fighter's corner of the in-match screen: the head in a disc, the name, the health, and a gold ring while it is
// this fighter's turn.
class HealthPanel : public Component
{
public:
    static HealthPanel* AddTo(InterfaceParts& ui, bool isRight);

    void OnCreate() override;
    void OnFrame() override;

    void SetFighter(CharacterNameType type, const std::string& name);
    const std::string& Look() const { return look; }
    void SetLook(const std::string& newLook); // the portrait's name, such as "66b"
    void SetFill(float value, bool immediately); // 0 to 1
    void SetIsActive(bool value); // true: it is this fighter's turn

private:
    void ShowFills();

    // Template values
    Ref<FlatSprite> portrait, ring;
    Ref<FlatSlicedSprite> healthBar, lostBar;
    Ref<FlatTextMesh> nameText;

    std::string look;
    float fill = 1;      // the fighter's remaining health, 0 to 1
    float shownFill = 1; // of the coloured bar, which drops to `fill` quickly
    float lostFill = 1;  // of the white bar, which waits for a moment and then follows
    float lostDelay = 0; // seconds until the white bar follows
    float hitTime = 0;   // seconds left in which the portrait is enlarged after a hit
    double turnStart = 0;

    REFLECT(HealthPanel, portrait, ring, healthBar, lostBar, nameText)
};
