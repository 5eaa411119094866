#include "fighters/EmissionCharacter.h"

#include "core/CharacterNameType.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/Skeleton.h"
#include "engine/Table.h"
#include "fighters/GUIEffectCreator.h"
#include "fighters/HeldWeapon.h"

#include <algorithm>

static const IdleEffects* FindRow(CharacterNameType type)
{
    const std::vector<IdleEffects>& rows = Table<IdleEffects>::Get("idle_effects.json");
    const auto found =
        std::find_if(rows.begin(), rows.end(), [type](const IdleEffects& row) { return row.character == type; });
    return found == rows.end() ? nullptr : &*found;
}

bool EmissionCharacter::HasEffects(CharacterNameType type) { return FindRow(type); }

void EmissionCharacter::AddTo(SkeletonAnimation* figure, CharacterNameType type)
{
    const IdleEffects* row = FindRow(type);
    if (!row)
        return;
    figure->Owner()->Add<EmissionCharacter>()->effects = *row;
    figure->Owner()->Add<GUIEffectCreator>();
}

const AssetLink& EmissionCharacter::LinkFor(IdleEffectPositionType position) const
{
    static const AssetLink none;
    switch (position)
    {
    case IdleEffectPositionType::Background: return effects.backgroundIdleEffect;
    case IdleEffectPositionType::LeftArm: return effects.rightArmEffect;
    case IdleEffectPositionType::LeftArmByEvent: return effects.rightArmByEventEffect;
    case IdleEffectPositionType::LeftArmByEventSecond: return effects.rightArmByEventSecondEffect;
    case IdleEffectPositionType::Broom: return effects.broomEffect;
    case IdleEffectPositionType::BroomSplash: return effects.broomSplashEffect;
    case IdleEffectPositionType::HammerFirst:
    case IdleEffectPositionType::HammerSecond: return effects.hammerIdleEffect;
    case IdleEffectPositionType::Skull: return effects.skullIdleEffect;
    default: return none; // no fighter has an effect in the right hand
    }
}

// The object that carries the effect: the figure itself, its left hand, or the tip of its weapon.
static SceneObject* FindPlace(SkeletonAnimation* figure, IdleEffectPositionType position)
{
    if (position == IdleEffectPositionType::Background)
        return figure->Owner();
    if (position != IdleEffectPositionType::LeftArm)
    {
        const auto* held = figure->Owner()->GetInChildren<HeldWeapon>(true);
        return held ? held->Tip()->Object() : nullptr;
    }
    constexpr std::string_view hand = "hand_l";
    SceneObject* place = SceneObject::Create(hand, figure->Owner());
    place->Add<BoneFollower>()->Follow(figure, hand);
    return place;
}

// The effect gets the figure's layer, so it appears where the figure does, in a menu or in a match.
SceneObject* EmissionCharacter::StartIdleEffect(SkeletonAnimation* figure, IdleEffectPositionType position) const
{
    const AssetLink& link = LinkFor(position);
    SceneObject* parent = link.IsEmpty() ? nullptr : FindPlace(figure, position);
    SceneObject* effect = parent ? link.GetInstance() : nullptr;
    if (!effect)
        return nullptr;
    const Vector3 place = effect->LocalPosition();
    effect->SetParent(parent);
    effect->SetLocalPosition(place);
    effect->SetLayerOfTree(figure->Owner()->Layer());
    for (ParticleSystem* particles : effect->GetAllInChildren<ParticleSystem>(true))
    {
        particles->usesUnscaledTime = figure->usesUnscaledTime;
        particles->sortingLayer = figure->sortingLayer;
        particles->sortingOrder = figure->sortingOrder + (position == IdleEffectPositionType::Background ? -1 : 1);
    }
    return effect;
}
