#pragma once

#include "core/FighterTypes.h"
#include "engine/Skeleton.h"

enum class CharacterNameType : int32_t;
enum class WeaponType : int32_t;
class ShopIcon;
enum class GUIScreenType : int32_t;

// How a figure that comes as a group poses in the menu.
ENUM(CharacterMenuAnimation, None = 0, Shop = 1, Hit = 2, Idle = 3, HitReaction = 4)

// One of a group, of whom one is drawn by weight to fight.
struct MultipleCharacterInfo
{
    int32_t multipleCharacterWeight = 1;
    CharacterNameType multipleCharacterType{};
    std::string multipleDataAssetSkeleton;    // "fighters/73b"
    float multipleCharacterOffset = 0;        // units to the right of the place that all share
    float menuIdleDelayMultipleCharacter = 0; // seconds to watch it once it is chosen

    REFLECT(MultipleCharacterInfo, multipleCharacterWeight, multipleCharacterType, multipleDataAssetSkeleton,
            multipleCharacterOffset, menuIdleDelayMultipleCharacter)
};

// A screen on which fighters stand, each cell with one in it: the figures find their places through it.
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
    std::vector<Ref<SkeletonAnimation>> doubleAnimationAvatar; // the others of a group
    float tallest = 295; // units; whoever wears a higher hat is shown smaller, for he jumps too
};

// A fighter as the menus show it: alone, or as a group. It is the catalogue's template itself that is used, so it holds
// names and no pictures; those are loaded while they are seen.
//
// To put one on a screen or a popup, below an object that stands where its feet shall be:
//     GUICharacter* figure = spawner->GetGUICharacter(type);
//     SkeletonAnimation* fighter = figure->AddCharacterAnimation(GUICharacter::DefaultAvatar(), feet);
//     fighter->State().SetAnimation(0, "win", true);
class GUICharacter : public Component
{
public:
    static constexpr std::string_view ANIMATION_IDLE_POSE = "idle_fight", ANIMATION_HIT = "hit",
                                      ANIMATION_HIT_REACTION = "hit_reaction", ANIMATION_IDLE_SHOP = "idle_shop";

    static SceneObject* MakeTemplate(CharacterNameType type);
    static SkeletonAnimation* DefaultAvatar(); // a template that idles, also while the game is paused

    // Its head in a disc, in all sizes, and its weapon: regions, each of the atlas below it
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
                                             const std::string& look = "") const; // of a group: which of them
    std::vector<Ref<SkeletonAnimation>> AddDoubleCharacterAnimations(const SkeletonAnimation* defaultAnimation,
                                                                     Transform* parent) const;

    static void LimitHeight(SkeletonAnimation* figure, float tallest); // units, standing and without a weapon
    void GiveWeapon(SkeletonAnimation* figure) const; // armed, it takes three places in the order of drawing

    // On the main menu and the result screen, whose cells are filled with this fighter. New figures are hidden until
    // one of the operations below starts them.
    void AddedAvatar(bool isResetNeeded, const SkeletonAnimation* defaultAnimation);
    bool IsAnimationResetNeeded() const; // its figure can't take over another one's
    void BeginRandomAnimations(bool isSetActive);
    void StartSpecialIdleAnimations(bool isResetNeeded, bool isRandomNeeded);
    void PlaySpecialIdleAnimations(); // it has been picked
    void StartAnimation(std::string_view newAnimation);
    void StartAnimationOnResultScreen(bool isWinner);

    // Heads in the carousel: one in each strip
    void AddedIconShop(const ShopIcon* model, Transform* strip, Vector3 cellPosition);
    void CheckBought(); // shows again whether the player has it
    void SetParameters(Vector3 position, float scale, float alpha, bool secondPlayerMustChoose);
    void PlayChooseEffect();
    void PlayItemPurchasedEffect(const SceneObject* iconEffect, const SceneObject* animationEffect);
    void ClearAll() { shopIcon.clear(); } // the strips have been emptied
    const std::vector<Ref<ShopIcon>>& ShopIcons() const { return shopIcon; }
    bool IsChoicedFirstPlayer = false; // the first player's choice, as long as the second one chooses

    // Groups
    const std::vector<MultipleCharacterInfo>& MultipleCharacterData() const { return multipleCharacterData; }
    const MultipleCharacterInfo& CurrentMultipleCharacterInfo() const { return currentMultipleCharacterInfo; }
    CharacterNameType CurrentType() const { return currentType; }
    void RandomizeMultipleCharacter();
    void SetMultipleCharacter(CharacterNameType type, std::string_view look = ""); // the first that is both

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
    std::vector<CharacterNameType> characterNameTypes; // whom it stands for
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
