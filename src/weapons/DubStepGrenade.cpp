#include "weapons/DubStepGrenade.h"

#include "duel/Level.h"
#include "duel/Mode.h"
#include "engine/ComponentNames.h"
#include "engine/Random.h"
#include "engine/SoundListener.h"
#include "sound/SoundsManager.h"

#include <numeric>

static const NamedComponent<DubStepGrenade> ADDED;

void DubStepGrenade::OnCollisionEnter(const Collision& collision)
{
    if (!isCollideEnabled)
        return;
    WeaponGeneral::OnCollisionEnter(collision);
    isCollideEnabled = false; // one hit often touches several parts of a body
    delayBetweenCollisions = 0;
    if (isActive)
        FlyBack();
}

void DubStepGrenade::FlyBack()
{
    constexpr float onlineTurn = 0.02f * degreesPerRadian, greatestTurn = 18; // degrees
    const bool isOnline = level->Mode().IsOnline(); // both devices must show the same flight
    const float strength = isOnline ? (minReflectStrength + maxReflectStrength) / 2
                                    : Random::Game.Range(minReflectStrength, maxReflectStrength);
    const float turn = isOnline ? onlineTurn : Random::Game.Range(-greatestTurn, greatestTurn);
    velocity = Vector2(strength, 0).Rotated(velocity.XY().Angle() - 180 + turn);
    CachedRigidbody()->SetVelocity(velocity);
}

void DubStepGrenade::UpdateWeapon(float deltaTime)
{
    constexpr float pause = 0.1f; // seconds
    WeaponGeneral::UpdateWeapon(deltaTime);
    delayBetweenCollisions += deltaTime;
    if (delayBetweenCollisions < pause || isCollideEnabled || !isActive)
        return;
    delayBetweenCollisions = 0;
    isCollideEnabled = true;
}

void DubStepGrenade::Activate(WeaponActivationType activationType, ICollidable* collidedObject)
{
    currentReboundQuantity++;
    WeaponGeneral::Activate(activationType, collidedObject);
}

void DubStepGrenade::OnHitActivation()
{
    const bool isLast = currentReboundQuantity > reboundQuantity;
    Explode(isLast, isLast);
    PlayExplosionSoundWithoutRepeat();
}

SoundItem* DubStepGrenade::ExplosionSound()
{
    return SoundsManager::Instance()->GetAudioItem("dubstep_grenade_explosion");
}

void DubStepGrenade::PlayExplosionSoundWithoutRepeat()
{
    const auto take = static_cast<size_t>(ExplosionSoundIndex());
    SoundItem* sound = ExplosionSound();
    if (!sound || take >= sound->subItems.size())
        return;
    const Transform* ear = SoundsManager::Instance()->GetCurrentAudioListener()->GetTransform();
    SoundsManager::Instance()->PlayAudioSubItem(sound->subItems[take], ear->Position() + ear->Forward(), nullptr);
}

int32_t DubStepGrenade::ExplosionSoundIndex()
{
    if (!randomPermutation.empty() && explosionsCounter + 1 < EXPLOSION_SOUNDS_COUNT)
        return randomPermutation[static_cast<size_t>(++explosionsCounter)];

    randomPermutation.resize(EXPLOSION_SOUNDS_COUNT);
    std::iota(randomPermutation.begin(), randomPermutation.end(), 0);
    for (int32_t i = 0; i + 1 < EXPLOSION_SOUNDS_COUNT; i++)
        std::swap(randomPermutation[static_cast<size_t>(i)],
                  randomPermutation[static_cast<size_t>(Random::Looks.Int(i, EXPLOSION_SOUNDS_COUNT))]);
    explosionsCounter = 0;
    return randomPermutation.front();
}
