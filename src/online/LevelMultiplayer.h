#pragma once

#include "duel/Level.h"
#include "weapons/EmissionSettings.h"
#include "weapons/WeaponGeneral.h"

// A duel between two devices. What the game tells it goes nowhere yet: no such match can be started.
class LevelMultiplayer : public Level
{
public:
    void WeaponAiming(WeaponGeneral*) {}
    void WeaponCollideCharacter(CharacterBase*, const WeaponParams&, int32_t /*weaponCollider*/,
                                int32_t /*characterCollider*/, bool /*isDriveIntoLegs*/)
    {
    }
    void ApplyCharacterRagdoll(CharacterBase*) {}
    void HealthChanged(CharacterBase*, float /*health*/) {}
    void CharacterWasRestored(CharacterBase*, float /*x*/) {}
    void RagdollPositionChanged(CharacterBase*, const std::vector<Vector3>& /*positions*/,
                                const std::vector<Vector3>& /*rotations*/)
    {
    }
    void ObjectsWasEmitted(const std::vector<EmissionSettings>&, const std::vector<int32_t>& /*trashCanNumbers*/) {}
    void IncreaseTurnCountTemporally(float /*seconds*/) {}
    std::vector<Ref<LevelObject>> LastEmittedObjectsPrefabs; // whose pieces the main device is to report
    bool ClientReceivedCollideMessage() const { return false; }
    Character* LocalPlayerCharacter() const { return CharacterFirst(); }

private:
    REFLECT(LevelMultiplayer)
};
