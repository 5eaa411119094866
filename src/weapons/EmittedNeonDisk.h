#pragma once

#include "weapons/SwayingWeapon.h"

class Character;

// One of two disks that weave about one line. It cuts through whoever is finished, and flies on.
class EmittedNeonDisk : public SwayingWeapon
{
public:
    void Shoot() override;

protected:
    void UpdateNonPhysicalWeapon(float deltaTime) override;
    std::optional<PhysicsHit> Sweep(Vector3 way) override;

private:
    bool Meet(const PhysicsHit& hit, Vector3 way); // false: it passes

    // From the table of pieces
    bool isTragetForCamera = false;
    bool isInverted = false; // sways to the other side first

    Ref<SceneObject> cameraTarget;

    REFLECT(EmittedNeonDisk, isTragetForCamera, isInverted)
};
