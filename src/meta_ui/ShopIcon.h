#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class FlatSprite;
class InterfaceParts;
class ShopItemCharacter;
class Transform;

// A fighter's head in the menu's carousel. Small marks show whether the player has the fighter, or how to get it. An
// invisible icon is inactive and releases its picture.
class ShopIcon : public Component
{
public:
    // The hidden icon from which all others are copied.
    static ShopIcon* AddModel(InterfaceParts& strip);

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void Init(std::string portraitName, const ShopItemCharacter& item);
    void ShowAvailability(const ShopItemCharacter& item);
    void SetScale(float scale); // 1: in the middle of the carousel
    void SetChoice(bool isSecondPlayer, bool isFirstPlayersToo); // which player's ring surrounds the head
    void SetAlpha(float alpha);
    void PlayChoose();      // swells briefly, since the fighter was chosen
    SceneObject* AddPlayerMark(const std::string& number); // the number of the player who chose the fighter
    Transform* CheckTransform() const;
    Transform* CircleTransform() const; // the parent of effects around the head
    int32_t LowestOrder() const;

private:
    void ShowColours();

    // Template values
    Ref<FlatSprite> portrait, circle, check, price, crown;

    std::string portraitName;
    float nearness = 0;
    bool isAvailable = true, isCrownWon = false;
    float chooseTime = 0; // seconds for which the icon still swells

    REFLECT(ShopIcon, portrait, circle, check, price, crown)
};
