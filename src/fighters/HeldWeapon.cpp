#include "fighters/HeldWeapon.h"

#include "engine/Clock.h"
#include "engine/Scene.h"
#include "engine/Skeleton.h"
#include "render/FlatBaseSprite.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>

void HeldWeapon::GiveTo(SkeletonAnimation* figure, const WeaponGeneral* weapon)
{
    if (HeldWeapon* last = figure->Owner()->GetInChildren<HeldWeapon>(true))
        last->Owner()->Destroy();
    SceneObject* hand = SceneObject::Create("Hand", figure->GetTransform());
    hand->Add<BoneFollower>()->Follow(figure, "weapon");

    SceneObject* object = SceneObject::Create("Weapon", hand);
    object->SetLayer(figure->Owner()->Layer());
    object->SetLocalPosition(weapon->AnchorPointOffset().Rotated(weapon->BoneAngle()));
    object->SetLocalEuler({0, 0, weapon->BoneAngle()});
    const std::string number = std::to_string(static_cast<int32_t>(weapon->WeaponType()));
    auto* picture = object->Add<FlatSprite>();
    picture->SetSprite("weapons/" + number, "weapon/" + number);
    picture->sortingLayer = figure->sortingLayer;
    picture->sortingOrder = figure->sortingOrder + 1;
    figure->SplitAt("weapon", figure->sortingOrder + 2);

    auto* held = hand->Add<HeldWeapon>();
    held->figure = figure;
    held->picture = picture;
    held->size = held->IsArmed() ? 1 : 0;
    held->OnFrame();
}

bool HeldWeapon::IsArmed() const
{
    const Animation* playing = figure->State().CurrentAnimation(0);
    return playing && (playing->name == "idle_armed" || playing->name == "ready");
}

void HeldWeapon::OnFrame()
{
    constexpr float drawTime = 0.15f; // seconds
    const float step = Clock::UnscaledDeltaTime() / drawTime;
    size = std::clamp(size + (IsArmed() ? step : -step), 0.0f, 1.0f);
    GetTransform()->SetLocalScale({size, size, 1});
    picture->SetEnabled(size > 0);
}
