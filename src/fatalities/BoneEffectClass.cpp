#include "fatalities/BoneEffectClass.h"

#include "core/GameObjectAnimationExtension.h"
#include "duel/Ground.h"
#include "engine/Physics.h"
#include "engine/SceneObject.h"

void BoneEffectClass::OnCollisionEnter(const Collision& collision)
{
    if (isGroundCollided || !collision.otherCollider->Owner()->GetInParents<Ground>())
        return;
    isGroundCollided = true;
    OnCollided(Owner());
    if (flyingEffect)
        GameObjectAnimationExtension::StopFX(flyingEffect, true);
}
