#pragma once

#include "weapons/WeaponGeneral.h"

// Splits in two on a tap. Through whoever is finished it goes without stopping.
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
