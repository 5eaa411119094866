#pragma once

#include "engine/Event.h"
#include "weapons/WeaponGeneral.h"

// Sticks like any blade. Through whoever is finished it cuts its way, and settles behind.
class Axe : public WeaponGeneral
{
public:
    static inline Event<Axe*> OnFloor; // it has settled after a last blow; once

    ICollidable* Collided(CollisionInfo& info) override;
    void DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth) override;
    void SetCollidersEnabled(bool isEnabled) override;
    void OnTriggerEnter(Collider* other) override;

    void ColliderEnable(bool isEnabled);

protected:
    void CutWithWholeBlade(); // all but the handle passes through who is finished
    virtual void CutThrough(CharacterBase* character, CollisionInfo& info);
    Collider* HeadCollider();
    Collider* HandleCollider(); // none for what strikes as a whole

private:
    void Settle();

    bool isFatalityWeapon = false;

    REFLECT(Axe)
};
