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
    void SetLook(const std::string& newLook); // "66b": who of a pair is fighting
    void SetFill(float value, bool immediately); // 0 to 1
    void SetIsActive(bool value); // its turn

private:
    void ShowFills();

    // Template values
    Ref<FlatSprite> portrait, ring;
    Ref<FlatSlicedSprite> healthBar, lostBar;
    Ref<FlatTextMesh> nameText;

    std::string look;
    float fill = 1;      // what the fighter has left
    float shownFill = 1; // drops to it at once, or nearly
    float lostFill = 1;  // waits for a moment, then follows
    float lostDelay = 0; // seconds
    float hitTime = 0;   // seconds left of the head's start
    double turnStart = 0;

    REFLECT(HealthPanel, portrait, ring, healthBar, lostBar, nameText)
};
