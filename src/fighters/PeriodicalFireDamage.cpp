#include "fighters/PeriodicalFireDamage.h"

#include "core/GameObjectAnimationExtension.h"
#include "core/Scheduler.h"
#include "engine/Random.h"
#include "engine/Template.h"
#include "fighters/CharacterBase.h"
#include "fighters/CharacterDamageHandler.h"
#include "render/EffectsManager.h"

void PeriodicalFireDamage::ApplyPeriodicalDamage(CharacterDamageHandler* handler, const PeriodicalDamageInfo& info,
                                                 Collider* collider)
{
    PeriodicalDamage::ApplyPeriodicalDamage(handler, info, collider);
    character->StartFireAnimation();
    spreadDelay = Random::Game.Range(spreadMinDelay, spreadMaxDelay);
    if (effectType == EffectType::None)
        return;
    Scheduler::Instance()->CallMethodWithDelay(
        this,
        [this] {
            if (affectedCollider)
                particleSystemParent = Instantiate(EffectsManager::Instance()->EffectPrefabByType(effectType),
                                                   affectedCollider->GetTransform());
        },
        0);
}

void PeriodicalFireDamage::UpdateDamage(float deltaTime)
{
    PeriodicalDamage::UpdateDamage(deltaTime);
    if (damageInfo.isSpreadEnabled && spreadDelay > 0 && currentTime > spreadDelay)
    {
        spreadDelay = -1;
        SpreadPeriodicalDamage();
    }
}

static std::vector<Collider*> CollidersRightBelow(const BoneFollower* bone)
{
    std::vector<Collider*> colliders;
    for (Collider* collider : bone->Owner()->GetAllInChildren<Collider>())
        if (collider->GetTransform()->Parent() == bone->GetTransform())
            colliders.push_back(collider);
    return colliders;
}

void PeriodicalFireDamage::SpreadPeriodicalDamage()
{
    damageInfo.isSpreadEnabled = false;
    const Transform* struck = affectedCollider ? affectedCollider->GetTransform()->Parent() : nullptr;
    const Bone* bone =
        struck ? character->GetSkeletonAnimation()->GetSkeleton().FindBone(struck->Object()->Name()) : nullptr;
    if (!bone)
        return;

    std::vector<const Bone*> neighbours;
    if (bone->parent)
        neighbours.push_back(bone->parent);
    neighbours.insert(neighbours.end(), bone->children.begin(), bone->children.end());
    const auto followers = character->GetSkeletonAnimation()->Owner()->GetAllInChildren<BoneFollower>();
    for (const Bone* neighbour : neighbours)
        for (const BoneFollower* follower : followers)
            if (follower->BoneName() == neighbour->data->name)
                for (Collider* collider : CollidersRightBelow(follower))
                    damageHandler->ApplyPeriodicalDamage(damageInfo, collider);
}

void PeriodicalFireDamage::Remove()
{
    if (particleSystemParent)
    {
        particleSystemParent->SetParent(GetTransform()->Parent());
        GameObjectAnimationExtension::StopFX(particleSystemParent);
    }
    PeriodicalDamage::Remove();
}
