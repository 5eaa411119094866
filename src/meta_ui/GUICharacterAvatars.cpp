#include "meta_ui/GUICharacter.h"

#include "core/Scheduler.h"
#include "engine/Random.h"
#include "engine/Template.h"
#include "fighters/EmissionCharacter.h"
#include "fighters/HeldWeapon.h"
#include "ui/GUIScreenManager.h"

#include <algorithm>
#include <array>

constexpr float emoteInterval = 20; // seconds

AvatarScreen* GUICharacter::FindAvatarScreen(GUIScreenType type)
{
    const GUIScreen* screen = GUIScreenManager::Instance()->GetScreenByType(type);
    return screen ? screen->Owner()->GetInChildren<AvatarScreen>(true) : nullptr;
}

// Plays the first animation once, and then the second one in a loop. An animation that the skeleton doesn't have is
// skipped.
static void Play(SkeletonAnimation* figure, std::string_view once, std::string_view looped)
{
    const std::shared_ptr<SkeletonData> data = figure->Data();
    const Animation* first = data ? data->FindAnimation(once) : nullptr;
    const Animation* then = data ? data->FindAnimation(looped) : nullptr;
    if (first)
        figure->State().SetAnimation(0, first, false);
    if (first && then)
        figure->State().AddAnimation(0, then, true);
    else if (then)
        figure->State().SetAnimation(0, then, true);
}

static void Remove(SkeletonAnimation* figure)
{
    if (figure)
        figure->Owner()->Destroy();
}

// ---- Creating figures ----

std::shared_ptr<SkeletonData> GUICharacter::SkeletonAsset() const { return SkeletonData::Load(dataAssetSkeleton); }

// The sorting order that puts a figure in front of its surroundings, such as a pedestal.
static int32_t OrderAt(const Transform* place)
{
    const SceneObject* stand = place->Parent() ? place->Parent()->Object() : place->Object();
    int32_t order = 0;
    for (const Renderer* part : stand->GetAllInChildren<Renderer>(true))
        if (!dynamic_cast<const SkeletonAnimation*>(part))
            order = std::max(order, part->sortingOrder + 1);
    return order;
}

SkeletonAnimation* GUICharacter::CreateSkeletonAnimation(const SkeletonAnimation* defaultAnimation,
                                                         const std::string& skin, Transform* parent) const
{
    SkeletonAnimation* figure = Instantiate(defaultAnimation, parent);
    figure->sortingOrder = OrderAt(parent);
    figure->SetData(SkeletonData::Load(skin));
    EmissionCharacter::AddTo(figure, characterNameTypes.front());
    return figure;
}

SkeletonAnimation* GUICharacter::AddCharacterAnimation(const SkeletonAnimation* defaultAnimation, Transform* parent,
                                                       const std::string& look) const
{
    return CreateSkeletonAnimation(defaultAnimation, IsGroup() && !look.empty() ? look : dataAssetSkeleton, parent);
}

std::vector<Ref<SkeletonAnimation>>
GUICharacter::AddDoubleCharacterAnimations(const SkeletonAnimation* defaultAnimation, Transform* parent) const
{
    std::vector<Ref<SkeletonAnimation>> figures;
    for (const MultipleCharacterInfo& variant : multipleCharacterData)
    {
        SkeletonAnimation* figure =
            CreateSkeletonAnimation(defaultAnimation, variant.multipleDataAssetSkeleton, parent);
        const float nearer = -static_cast<float>(figures.size());
        figure->GetTransform()->SetLocalPosition({variant.multipleCharacterOffset, 0, nearer});
        if (variant.multipleCharacterOffset > 0) // the figures face each other
            figure->GetTransform()->SetLocalScale({-1, 1, 1});
        figures.push_back(figure);
    }
    return figures;
}

void GUICharacter::LimitHeight(SkeletonAnimation* figure, float tallest)
{
    const float scale = std::min(tallest / figure->LocalBounds().Max().y, 1.0f);
    const bool isMirrored = figure->GetTransform()->LocalScale().x < 0;
    figure->GetTransform()->SetLocalScale({isMirrored ? -scale : scale, scale, 1});
}

void GUICharacter::GiveWeapon(SkeletonAnimation* figure) const { HeldWeapon::GiveTo(figure, weapon); }

// ---- On the menu and the result screen ----

bool GUICharacter::IsCurrentVariant(const SkeletonAnimation* figure) const
{
    return figure->Data() == SkeletonData::Load(currentMultipleCharacterInfo.multipleDataAssetSkeleton);
}

bool GUICharacter::IsShownBy(const AvatarScreen& screen) const
{
    const auto shown = SkeletonAsset();
    return std::all_of(
        screen.animationAvatar.begin(), screen.animationAvatar.end(),
        [&](const AvatarScreen::Avatar& avatar) { return avatar.figure && avatar.figure->Data() == shown; });
}

void GUICharacter::AddedAvatar(bool isResetNeeded, const SkeletonAnimation* defaultAnimation)
{
    const GUIScreenType active = GUIScreenManager::Instance()->ActiveScreen();
    const bool isResult = active == GUIScreenType::Result;
    AvatarScreen* screen = isResult || active == GUIScreenType::Main ? FindAvatarScreen(active) : nullptr;
    if (!screen)
        return;
    if (IsGroup())
        currentCharacterMenuAnimation = CharacterMenuAnimation::Idle;
    if (!isResult)
        RandomizeMultipleCharacter();

    for (SkeletonAnimation* figure : std::exchange(screen->doubleAnimationAvatar, {}))
        Remove(figure);
    for (AvatarScreen::Avatar& avatar : screen->animationAvatar)
    {
        if (isResetNeeded || !avatar.figure)
            FillCell(avatar, *screen, isResult, defaultAnimation);
        else
            avatar.figure->SetData(SkeletonAsset());
        if (!avatar.figure)
            continue;
        LimitHeight(avatar.figure, screen->tallest);
        if (!isResult && !IsGroup())
            GiveWeapon(avatar.figure);
        avatar.figure->Owner()->SetActive(false);
    }
    for (SkeletonAnimation* figure : screen->doubleAnimationAvatar)
        LimitHeight(figure, screen->tallest);
}

void GUICharacter::FillCell(AvatarScreen::Avatar& avatar, AvatarScreen& screen, bool isResult,
                            const SkeletonAnimation* defaultAnimation)
{
    Remove(avatar.figure);
    if (!IsGroup())
        avatar.figure = AddCharacterAnimation(defaultAnimation, avatar.cell);
    else if (isResult) // only the member that fought
        avatar.figure = CreateSkeletonAnimation(defaultAnimation,
                                                currentMultipleCharacterInfo.multipleDataAssetSkeleton, avatar.cell);
    else
        for (SkeletonAnimation* figure : AddDoubleCharacterAnimations(defaultAnimation, avatar.cell))
            if (IsCurrentVariant(figure))
                avatar.figure = figure;
            else
                screen.doubleAnimationAvatar.push_back(figure);
}

bool GUICharacter::IsAnimationResetNeeded() const
{
    return characterMode != ::CharacterMode::Single || EmissionCharacter::HasEffects(characterNameTypes.front());
}

void GUICharacter::StartMenuAnimation(bool isSetActive, SkeletonAnimation* figure)
{
    if (!figure)
        return;
    const bool isNew = isSetActive && !figure->Owner()->IsActiveSelf();
    if (isSetActive)
        figure->Owner()->SetActive(true);
    if (!figure->Owner()->IsActiveSelf() || !isRunningRandomAnimations)
        return;

    if (IsGroup())
        switch (currentCharacterMenuAnimation)
        {
        case CharacterMenuAnimation::Hit: Play(figure, ANIMATION_HIT, ANIMATION_IDLE_SHOP); break;
        case CharacterMenuAnimation::HitReaction: Play(figure, ANIMATION_HIT_REACTION, ""); break;
        case CharacterMenuAnimation::Idle: Play(figure, "", ANIMATION_IDLE_POSE); break;
        default: break;
        }
    else
    {
        static constexpr std::array<std::string_view, 3> emotes{"anger", "win", "scare"};
        Play(figure, isNew ? "spawn" : Random::Looks.Pick(emotes), IdleName());
    }
}

void GUICharacter::StartMenuAnimations(bool isSetActive, AvatarScreen& screen)
{
    for (const AvatarScreen::Avatar& avatar : screen.animationAvatar)
        StartMenuAnimation(isSetActive, avatar.figure);
    for (SkeletonAnimation* figure : screen.doubleAnimationAvatar)
        StartMenuAnimation(isSetActive, figure);
}

void GUICharacter::BeginRandomAnimations(bool isSetActive)
{
    if (isSetActive)
        isRunningRandomAnimations = true;
    AvatarScreen* menu = FindAvatarScreen(GUIScreenType::Main);
    if (menu)
        StartMenuAnimations(isSetActive, *menu);
    if (IsGroup())
        isRunningRandomAnimations = false;

    const ScheduledMethod emote = Delegate<>(this, &GUICharacter::Emote);
    Scheduler* scheduler = Scheduler::Instance();
    scheduler->UnscheduleMethod(this, emote);
    if (menu && isRunningRandomAnimations)
        scheduler->CallMethodWithDelay(this, emote, emoteInterval);
}

// Plays a random emote, if the menu still shows this fighter.
void GUICharacter::Emote()
{
    if (const AvatarScreen* menu = FindAvatarScreen(GUIScreenType::Main); menu && IsShownBy(*menu))
        BeginRandomAnimations(false);
}

void GUICharacter::Cheer(const AvatarScreen& screen) const
{
    for (const AvatarScreen::Avatar& avatar : screen.animationAvatar)
        if (avatar.figure)
            Play(avatar.figure, "win", IdleName());
    for (SkeletonAnimation* figure : screen.doubleAnimationAvatar)
        if (figure)
            Play(figure, "win", IdleName());
}

void GUICharacter::StartSpecialIdleAnimations(bool isResetNeeded, bool isRandomNeeded)
{
    if (IsGroup())
        currentCharacterMenuAnimation = CharacterMenuAnimation::Idle;
    if (isResetNeeded)
        BeginRandomAnimations(true);
    if (isRandomNeeded)
        RandomizeMultipleCharacter();
}

void GUICharacter::PlaySpecialIdleAnimations()
{
    AvatarScreen* menu = FindAvatarScreen(GUIScreenType::Main);
    if (!menu)
        return;
    isRunningRandomAnimations = true;
    const auto pose = [this](SkeletonAnimation* figure) {
        if (!figure)
            return;
        currentCharacterMenuAnimation =
            IsCurrentVariant(figure) ? CharacterMenuAnimation::Hit : CharacterMenuAnimation::HitReaction;
        StartMenuAnimation(true, figure);
    };
    for (const AvatarScreen::Avatar& avatar : menu->animationAvatar)
        pose(avatar.figure);
    for (SkeletonAnimation* figure : menu->doubleAnimationAvatar)
        pose(figure);
    currentCharacterMenuAnimation = CharacterMenuAnimation::Shop;
}

void GUICharacter::StartAnimation(std::string_view newAnimation)
{
    if (const AvatarScreen* result = FindAvatarScreen(GUIScreenType::Result))
        for (const AvatarScreen::Avatar& avatar : result->animationAvatar)
            if (avatar.figure)
            {
                avatar.figure->Owner()->SetActive(true);
                Play(avatar.figure, "", newAnimation);
            }
}

void GUICharacter::StartAnimationOnResultScreen(bool isWinner)
{
    constexpr float untilFollowUp = 4; // seconds
    const AvatarScreen* result = FindAvatarScreen(GUIScreenType::Result);
    if (!result)
        return;
    for (const AvatarScreen::Avatar& avatar : result->animationAvatar)
        if (avatar.figure)
        {
            avatar.figure->Owner()->SetActive(true);
            Play(avatar.figure, isWinner ? "spawn" : "anger", isWinner ? "win" : "lose");
        }
    Scheduler::Instance()->CallMethodWithDelay(
        this,
        [this] {
            if (const AvatarScreen* shown = FindAvatarScreen(GUIScreenType::Result); shown && IsShownBy(*shown))
                BeginRandomAnimations(false);
        },
        untilFollowUp);
}
