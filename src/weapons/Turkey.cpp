#include "weapons/Turkey.h"

#include "engine/ComponentNames.h"
#include "fighters/Character.h"
#include "sound/AudioManager.h"
#include "weapons/Emission.h"
#include "weapons/ExplodeComponent.h"

#include <cmath>

static const NamedComponent<Turkey> ADDED;

constexpr Vector3 eggsSpawnRoot{-10, -40}; // units from the bird's middle

void Turkey::Shoot()
{
    WeaponGeneral::Shoot();
    ShowEffect(trailEffect, GetTransform(), GetTransform()->Position());
}

void Turkey::UpdateWeapon(float deltaTime)
{
    constexpr float calm = 4, hasty = 12; // wing beats per second
    WeaponGeneral::UpdateWeapon(deltaTime);
    if (!isFlying)
        return;
    flapTime += deltaTime * (isEggsSpawnActive ? hasty : calm);
    ShowPicture(std::fmod(flapTime, 1.0f) < 0.5f ? "weapon/78-wings-up" : "weapon/78-wings-down");
}

void Turkey::OnTapActivation()
{
    if (currentEggsCount < eggsCount && !isEggsSpawnActive)
        LayEgg();
}

Routine Turkey::LayEgg()
{
    constexpr float pushing = 0.04f, resting = 0.1f; // seconds
    const auto place = [this] { return GetTransform()->Position() + eggsSpawnRoot; };
    isEggsSpawnActive = true;
    ShowEffect(activationEffect, GetTransform(), place());
    co_await Seconds(pushing);
    if (isFlying)
    {
        AudioManager::PlayAudioWithKey("egg_create");
        if (Emission* emission = CachedEmission())
            emission->EmitObjects(level, place(), eggAngle, eggVelocity);
        currentEggsCount++;
        if (currentEggsCount == eggsCount)
            RemoveAllActivations();
    }
    co_await Seconds(resting);
    isEggsSpawnActive = false;
}

ICollidable* Turkey::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (const auto* character = dynamic_cast<Character*>(collidedObject))
        isFatalityWithDelay = character->IsFinishHim();
    if (auto* explosion = Owner()->Get<ExplodeComponent>())
        explosion->Explode(this, level, true, true, isFatalityWithDelay, fatalityDelay);
    Disabled(true);
    CachedRigidbody()->SetKinematic(true);
    return collidedObject;
}
