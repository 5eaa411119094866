#pragma once

#include "core/FighterTypes.h"
#include "engine/Skeleton.h"

enum class CharacterNameType : int32_t;
enum class WeaponType : int32_t;
class ShopIcon;
enum class GUIScreenType : int32_t;

// The menu's poses for a group, which is a fighter shown as several figures.
ENUM(CharacterMenuAnimation, None = 0, Shop = 1, Hit = 2, Idle = 3, HitReaction = 4)

// One member of a group. The member that fights is chosen at random, by weight.
struct MultipleCharacterInfo
{
    int32_t multipleCharacterWeight = 1;
    CharacterNameType multipleCharacterType{};
    std::string multipleDataAssetSkeleton;    // "fighters/73b"
    float multipleCharacterOffset = 0;        // pixels to the right of the group's place
    float menuIdleDelayMultipleCharacter = 0; // seconds for which the chosen member is shown before the menu goes on

    REFLECT(MultipleCharacterInfo, multipleCharacterWeight, multipleCharacterType, multipleDataAssetSkeleton,
            multipleCharacterOffset, menuIdleDelayMultipleCharacter)
};

// Cells for a fighter's figures, in the main menu and on the result screen.
class AvatarScreen
{
public:
    struct Avatar
    {
        Ref<Transform> cell; // where the feet are
        Ref<SkeletonAnimation> figure;
    };

    virtual ~AvatarScreen() = default;

    std::vector<Avatar> animationAvatar;
    std::vector<Ref<SkeletonAnimation>> doubleAnimationAvatar; // the other figures, if the fighter is a group
    float tallest = 295; // pixels at scale 1; taller figures are shrunk, to leave room for their jumps
};

// A fighter as the menus show it: one figure, or a group. All menus share one GUICharacter for each fighter.
//
// To show a fighter on a screen or a popup, standing at the object `feet`:
//     GUICharacter* figure = spawner->GetGUICharacter(type);
//     SkeletonAnimation* fighter = figure->AddCharacterAnimation(GUICharacter::DefaultAvatar(), feet);
//     fighter->State().SetAnimation(0, "win", true);
class GUICharacter : public Component
{
public:
    static constexpr std::string_view ANIMATION_IDLE_POSE = "idle_fight", ANIMATION_HIT = "hit",
                                      ANIMATION_HIT_REACTION = "hit_reaction", ANIMATION_IDLE_SHOP = "idle_shop";

    static SceneObject* MakeTemplate(CharacterNameType type);
    static SkeletonAnimation* DefaultAvatar(); // a template for figures that also move in a pause

    // Names of the portrait, the weapon's icon, and their atlases. All menus use the same portrait.
    const std::string& IconShopName() const { return portrait; }
    const std::string& IconPopupName() const { return portrait; }
    const std::string& IconAvatarName() const { return portrait; }
    const std::string& RouletteSpriteName() const { return portrait; }
    const std::string& RouletteSpriteCollectionsData() const { return portraitAtlas; }
    const std::string& WeaponIconName() const { return weaponIconName; }
    const std::string& WeaponIconCollection() const { return weaponIconAtlas; }
    WeaponType Weapon() const { return weapon; }
    static std::string IconOf(WeaponType weapon);
    static std::string IconAtlasOf(WeaponType weapon);
    static std::string WeaponTextKey(WeaponType weapon, std::string_view what); // "name" or "power"

    const std::vector<CharacterNameType>& CharacterNameTypes() const { return characterNameTypes; }
    ::CharacterMode CharacterMode() const { return characterMode; }

    // Figures
    std::shared_ptr<SkeletonData> SkeletonAsset() const;
    SkeletonAnimation* AddCharacterAnimation(const SkeletonAnimation* defaultAnimation, Transform* parent,
                                             const std::string& look = "") const; // `look`: which member of a group
    std::vector<Ref<SkeletonAnimation>> AddDoubleCharacterAnimations(const SkeletonAnimation* defaultAnimation,
                                                                     Transform* parent) const;

    // Shrinks a standing figure that is taller than `tallest`, in pixels at scale 1.
    static void LimitHeight(SkeletonAnimation* figure, float tallest);
    void GiveWeapon(SkeletonAnimation* figure) const; // an armed figure uses three sorting orders

    // AddedAvatar() fills the cells of the main menu or the result screen with this fighter's figures. To show them,
    // start an animation.
    void AddedAvatar(bool isResetNeeded, const SkeletonAnimation* defaultAnimation);
    bool IsAnimationResetNeeded() const; // true: switching to or from this fighter needs new figures
    void BeginRandomAnimations(bool isSetActive);
    void StartSpecialIdleAnimations(bool isResetNeeded, bool isRandomNeeded);
    void PlaySpecialIdleAnimations(); // for a group that has just been chosen
    void StartAnimation(std::string_view newAnimation);
    void StartAnimationOnResultScreen(bool isWinner);

    // The fighter's icons in the menu's carousel
    void AddedIconShop(const ShopIcon* model, Transform* strip, Vector3 cellPosition);
    void CheckBought(); // updates the marks that show whether the player has the fighter
    void SetParameters(Vector3 position, float scale, float alpha, bool secondPlayerMustChoose);
    void PlayChooseEffect();
    void PlayItemPurchasedEffect(const SceneObject* iconEffect, const SceneObject* animationEffect);
    void ClearAll() { shopIcon.clear(); } // forgets the icons without destroying them
    const std::vector<Ref<ShopIcon>>& ShopIcons() const { return shopIcon; }
    bool IsChoicedFirstPlayer = false; // chosen by the first player; only used while the second player chooses

    // Groups
    const std::vector<MultipleCharacterInfo>& MultipleCharacterData() const { return multipleCharacterData; }
    const MultipleCharacterInfo& CurrentMultipleCharacterInfo() const { return currentMultipleCharacterInfo; }
    CharacterNameType CurrentType() const { return currentType; }
    void RandomizeMultipleCharacter();
    // Selects a member; `look` is optional.
    void SetMultipleCharacter(CharacterNameType type, std::string_view look = "");

private:
    static AvatarScreen* FindAvatarScreen(GUIScreenType type);
    bool IsGroup() const { return characterMode == ::CharacterMode::Random; }
    SkeletonAnimation* CreateSkeletonAnimation(const SkeletonAnimation* defaultAnimation, const std::string& skin,
                                               Transform* parent) const;
    std::string_view IdleName() const { return IsGroup() ? ANIMATION_IDLE_POSE : "idle_armed"; }
    bool IsCurrentVariant(const SkeletonAnimation* figure) const;
    bool IsShownBy(const AvatarScreen& screen) const;
    void FillCell(AvatarScreen::Avatar& avatar, AvatarScreen& screen, bool isResult,
                  const SkeletonAnimation* defaultAnimation);
    void StartMenuAnimation(bool isSetActive, SkeletonAnimation* figure);
    void StartMenuAnimations(bool isSetActive, AvatarScreen& screen);
    void Emote();
    void Cheer(const AvatarScreen& screen) const;

    // Template values
    std::vector<CharacterNameType> characterNameTypes; // one entry: the fighter's type
    std::string portrait, portraitAtlas;
    WeaponType weapon{};
    std::string weaponIconName, weaponIconAtlas;
    std::string dataAssetSkeleton; // its skin, "fighters/31"
    ::CharacterMode characterMode = ::CharacterMode::Single;
    std::vector<MultipleCharacterInfo> multipleCharacterData;

    std::vector<Ref<ShopIcon>> shopIcon;
    CharacterMenuAnimation currentCharacterMenuAnimation{};
    MultipleCharacterInfo currentMultipleCharacterInfo;
    CharacterNameType currentType{};
    bool isRunningRandomAnimations = false;

    REFLECT(GUICharacter, characterNameTypes, portrait, portraitAtlas, weapon, weaponIconName, weaponIconAtlas,
            dataAssetSkeleton, characterMode, multipleCharacterData)
};
