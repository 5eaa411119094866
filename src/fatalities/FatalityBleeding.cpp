#include "fatalities/FatalityBleeding.h"

#include "engine/Clock.h"
#include "engine/Sprite.h"
#include "engine/Template.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/SceneProp.h"
#include "fighters/CharacterBase.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>

static const NamedComponent<FatalityBleeding> named;

void FatalityBleeding::ReadRow(TableRow& row)
{
    hatPrefab = SceneProp::Take(row, "hatPrefab");
    FatalityBase::ReadRow(row);
}

bool FatalityBleeding::IsWounded(const BoneFollower* bone)
{
    const auto bleeds = [this](FatalityParts part) {
        return (static_cast<int32_t>(bleedingParts) & static_cast<int32_t>(part)) != 0;
    };
    const auto isOneOf = [bone](const std::vector<BoneFollower*>& bones) {
        return std::find(bones.begin(), bones.end(), bone) != bones.end();
    };
    return bone &&
           ((bleeds(FatalityParts::Head) && bone == Head()) || (bleeds(FatalityParts::Body) && bone == Body()) ||
            (bleeds(FatalityParts::Arms) && isOneOf(CachedManager()->GetUtilityBonesArms())) ||
            (bleeds(FatalityParts::Legs) && isOneOf(CachedManager()->GetUtilityBonesLegs())));
}

void FatalityBleeding::StartFatality(const CollisionInfo& infoCollision)
{
    const BoneFollower* struck = CachedManager()->GetUtilityBone(infoCollision.otherCollider.Get());
    if (!IsWounded(struck))
        return;
    FatalityBase::StartFatality(infoCollision);
    GoLimp();
    SpurtAgainst(infoCollision);
    MarkWound();
    EmitSplashPair(struck, Vector3(infoCollision.direction.x < 0 ? -0.2f : 0.2f, 1).Normalized());
    if (infoCollision.collider)
        HangHatOn(infoCollision.collider->Owner()->GetInParents<WeaponGeneral>());
}

// It comes down once he lies, on the end that sticks out.
Routine FatalityBleeding::HangHatOn(Ref<WeaponGeneral> weapon)
{
    constexpr float delay = 1.3f, fallDuration = 0.45f, fallHeight = 420; // seconds, units
    co_await Seconds(delay);
    if (!weapon || !hatPrefab)
        co_return;
    const Transform* struck = Victim()->BodyTransform();
    const Bounds outline = weapon->Owner()->GetInChildren<Sprite>()->LocalBounds();
    const Vector3 ends[] = {{outline.Min().x, 0, 0}, {outline.Max().x, 0, 0}};
    const auto distance = [&](Vector3 end) {
        return (weapon->GetTransform()->ToWorld(end) - struck->Position()).Length();
    };
    const Vector3 free = distance(ends[0]) > distance(ends[1]) ? ends[0] : ends[1];

    const Ref<SceneProp> hat = Instantiate(hatPrefab.Get(), weapon->GetTransform());
    for (float time = 0; time < fallDuration; time += Clock::DeltaTime())
    {
        const float left = 1 - time / fallDuration * time / fallDuration;
        hat->GetTransform()->SetPosition(weapon->GetTransform()->ToWorld(free) + Vector3(0, fallHeight * left));
        hat->GetTransform()->SetEuler({});
        co_await NextFrame();
        if (!weapon || !hat)
            co_return;
    }
    hat->GetTransform()->SetPosition(weapon->GetTransform()->ToWorld(free));
}
