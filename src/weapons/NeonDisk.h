#pragma once

#include "weapons/WeaponGeneral.h"

// Splits in two on a tap. As the last blow, it flies through the victim without stopping.
class NeonDisk : public WeaponGeneral
{
public:
    void Shoot() override;
    void SetCollidersEnabled(bool isEnabled) override;
    void OnTriggerEnter(Collider* other) override;

private:
    Collider* BodyCollider() { return Colliders().front(); }

    REFLECT(NeonDisk)
};
