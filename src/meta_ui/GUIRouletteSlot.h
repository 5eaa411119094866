#pragma once

#include "progression/RouletteManager.h"

class FlatSprite;
class FlatTextMesh;
class InterfaceParts;

// A place of the wheel.
struct RouletteSlotInfo
{
    RouletteRewardType rewardType{};    // that it shows
    bool isWinnerSlot = false;          // the wheel stops there, whatever has been won
    bool isWinnerNeighbourSlot = false; // its kind is drawn

    REFLECT(RouletteSlotInfo, rewardType, isWinnerSlot, isWinnerNeighbourSlot)
};

// A prize on the roulette's wheel. It moves with the wheel but stays upright.
class GUIRouletteSlot : public Component
{
public:
    // Hangs in the wheel's middle; Turn puts it on its place.
    static GUIRouletteSlot* AddTo(InterfaceParts& wheel, Vector2 middle, const RouletteSlotInfo& info);

    void InitReward(const RouletteRewardInfo& winInfo); // what is won
    void Turn(float degrees);                           // clockwise from the top
    void Fade();                                        // it isn't the one
    void OpenSlot();                                    // it is: joy
    void DoubleReward(int32_t counter);

    bool IsWinnerSlot() const { return info.isWinnerSlot; }
    RouletteRewardType RewardType() const { return type; }
    const ShopItemCharacter* Character() const { return character; } // none for coins and gems
    int32_t Amount() const;          // of coins or gems
    bool AreGems() const;
    std::string PictureName() const; // of a heap, among the treasures

private:
    void DrawReward();
    void ShowAmount(int32_t counter);
    void Twinkle(); // coins and gems do, twice as much when they are doubled
    void DestroyEffects();

    // Template values
    RouletteSlotInfo info;
    Ref<FlatSprite> picture;
    std::vector<Ref<FlatSprite>> stars; // of a fighter who can be upgraded
    Ref<FlatTextMesh> label;
    float gemsProbability = 0.4f; // that a losing one shows gems instead of coins

    RouletteRewardType type{};
    Ref<ShopItemCharacter> character;
    std::vector<Ref<SceneObject>> effects;

    REFLECT(GUIRouletteSlot, info, picture, stars, label, gemsProbability)
};
