#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class FlatSprite;
class InterfaceParts;
class ShopItemCharacter;
class Transform;

// A head of the carousel with its marks: has the player this fighter, how can it be had, who has chosen it. Far from
// the middle it fades, and while it isn't seen it costs nothing and lets go of its picture.
class ShopIcon : public Component
{
public:
    // The one that all are copied from; it is hidden.
    static ShopIcon* AddModel(InterfaceParts& strip);

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void Init(std::string portraitName, const ShopItemCharacter& item);
    void ShowAvailability(const ShopItemCharacter& item);
    void SetScale(float scale); // 1: in the middle
    void SetChoice(bool isSecondPlayer, bool isFirstPlayersToo); // whose ring lies round the one in the middle
    void SetAlpha(float alpha);
    void PlayChoose();      // it has been picked
    SceneObject* AddPlayerMark(const std::string& number); // who has chosen it
    Transform* CheckTransform() const;
    Transform* CircleTransform() const; // what is spawned around the head hangs here
    int32_t LowestOrder() const;

private:
    void ShowColours();

    // Template values
    Ref<FlatSprite> portrait, circle, check, price, crown;

    std::string portraitName;
    float nearness = 0;
    bool isAvailable = true, isCrownWon = false;
    float chooseTime = 0; // seconds left of the hop

    REFLECT(ShopIcon, portrait, circle, check, price, crown)
};
