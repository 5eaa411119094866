#pragma once

#include "weapons/AcidPool.h"
#include "weapons/EmittedObject.h"

// A drop of acid. It leaves a pool where it lands.
class EmittedAcidPart : public EmittedObject
{
public:
    void RemoveObject() override;

protected:
    void Activate(CharacterBase* character, Collider* part) override;
    void OnGroundCollided(Collider* ground, Vector3 point) override;

private:
    void StopPool();

    Ref<AcidPool> acidPoolPrefab; // template value

    Ref<AcidPool> acidPool;

    REFLECT(EmittedAcidPart, acidPoolPrefab)
};
