#pragma once

#include "weapons/SwayingWeapon.h"

class Character;

// One of two disks that sway around the same line. After the last blow, it flies on through the victim.
class EmittedNeonDisk : public SwayingWeapon
{
public:
    void Shoot() override;
    ICollidable* Collided(CollisionInfo& info) override;

protected:
    void UpdateNonPhysicalWeapon(float deltaTime) override;
    std::optional<PhysicsHit> Sweep(Vector3 way) override;

private:
    bool Meet(const PhysicsHit& hit, Vector3 way); // false: the disk flies on

    // From the table of pieces
    bool isTragetForCamera = false;
    bool isInverted = false; // sways to the other side first

    Ref<SceneObject> cameraTarget;

    REFLECT(EmittedNeonDisk, isTragetForCamera, isInverted)
};
