#pragma once

#include "weapons/WeaponGeneral.h"

class SoundItem;

// Explodes at every hit and flies back, a few times.
class DubStepGrenade : public WeaponGeneral
{
public:
    static constexpr int32_t EXPLOSION_SOUNDS_COUNT = 8;

    void OnCollisionEnter(const Collision& collision) override;
    void UpdateWeapon(float deltaTime) override;
    void Activate(WeaponActivationType activationType, ICollidable* collidedObject) override;
    void OnHitActivation() override;

    int32_t ExplosionSoundIndex(); // a random sound; none repeats before all have been played
    SoundItem* ExplosionSound();   // none if the sound doesn't exist

private:
    void FlyBack();
    void PlayExplosionSoundWithoutRepeat();

    // From the weapons table
    int32_t reboundQuantity = 0;
    float minReflectStrength = 500, maxReflectStrength = 1000; // units/s

    int32_t currentReboundQuantity = 0;
    float delayBetweenCollisions = 0; // seconds
    int32_t explosionsCounter = 0;
    std::vector<int32_t> randomPermutation;

    REFLECT(DubStepGrenade, reboundQuantity, minReflectStrength, maxReflectStrength)
};
