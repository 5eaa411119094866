#pragma once

#include "progression/RouletteManager.h"

class FlatSprite;
class FlatTextMesh;
class InterfaceParts;

// One place on the roulette's wheel.
struct RouletteSlotInfo
{
    RouletteRewardType rewardType{};    // what the slot usually shows, if neither flag is set
    bool isWinnerSlot = false;          // the wheel always stops there; the slot shows what was won
    bool isWinnerNeighbourSlot = false; // shows a random kind of reward

    REFLECT(RouletteSlotInfo, rewardType, isWinnerSlot, isWinnerNeighbourSlot)
};

// A prize on the roulette's wheel. It moves with the wheel but stays upright.
class GUIRouletteSlot : public Component
{
public:
    // Adds the slot in the wheel's middle. Turn() moves it to its place on the wheel.
    static GUIRouletteSlot* AddTo(InterfaceParts& wheel, Vector2 middle, const RouletteSlotInfo& info);

    void InitReward(const RouletteRewardInfo& winInfo); // `winInfo`: what was won
    void Turn(float degrees);                           // clockwise from the top
    void Fade();                                        // greys the slot out, since it hasn't won
    void OpenSlot();                                    // plays the effect and the sound for a won prize
    void DoubleReward(int32_t counter);

    bool IsWinnerSlot() const { return info.isWinnerSlot; }
    RouletteRewardType RewardType() const { return type; }
    const ShopItemCharacter* Character() const { return character; } // none for coins and gems
    int32_t Amount() const;          // of coins or gems
    bool AreGems() const;
    std::string PictureName() const; // the heap of coins or gems, in the atlas "treasures"

private:
    void DrawReward();
    void ShowAmount(int32_t counter);
    void Twinkle(); // adds a twinkling effect to the coins or gems
    void DestroyEffects();

    // Template values
    RouletteSlotInfo info;
    Ref<FlatSprite> picture;
    std::vector<Ref<FlatSprite>> stars; // shown for a fighter that can be upgraded
    Ref<FlatTextMesh> label;
    float gemsProbability = 0.4f; // that a losing slot shows gems instead of coins

    RouletteRewardType type{};
    Ref<ShopItemCharacter> character;
    std::vector<Ref<SceneObject>> effects;

    REFLECT(GUIRouletteSlot, info, picture, stars, label, gemsProbability)
};
