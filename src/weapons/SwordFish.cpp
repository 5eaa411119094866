#include "weapons/SwordFish.h"

#include "duel/Ground.h"
#include "duel/Level.h"
#include "engine/ComponentNames.h"
#include "sound/AudioManager.h"
#include "weapons/Emission.h"

#include <cmath>

static const NamedComponent<SwordFish> ADDED;

bool SwordFish::IsNoseDown() const
{
    return Dot(GetTransform()->Right(), {0, -1}) > std::cos(deltaAngle / degreesPerRadian);
}

void SwordFish::OnCollisionEnter(const Collision& collision)
{
    if (isCollided)
        return;
    const bool isGround = collision.otherCollider->Owner()->GetInParents<Ground>();
    if (!isGround || IsNoseDown())
        WeaponGeneral::OnCollisionEnter(collision);
    else if (isActive)
        Skip(collision);
}

void SwordFish::Skip(const Collision& collision)
{
    isCollideEnabled = hasStruck = true;
    if (std::abs(velocity.y) <= minYVelosity || std::abs(velocity.x) <= minXVelosity)
        Disabled(false);
    else if (velocity.y < 0)
    {
        isCollided = true;
        level->ShakeCamera({.duration = 0.2f, .amplitude = 5});
        velocity = {velocity.x * bounciness, -velocity.y * bounciness};
        CachedRigidbody()->SetVelocity(velocity);
        if (Emission* emission = CachedEmission(); emission && !collision.points.empty())
            emission->EmitOnCollision(collision.points.front());
    }
    AudioManager::PlayAudioWithKey(groundHitSound);
}
