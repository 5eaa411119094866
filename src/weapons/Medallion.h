#pragma once

#include "weapons/WeaponGeneral.h"

// A medal that drags its chain behind it, and explodes when it hits a fighter.
class Medallion : public WeaponGeneral
{
public:
    void UpdateWeapon(float deltaTime) override;
    void ForceWeaponParams(const WeaponParams& params) override;
    ICollidable* Collided(CollisionInfo& info) override;
    void OnDestroy() override;

private:
    void LetChainSwing();
    void ShowNextLink();

    bool isRagdollActive = false; // the chain swings
    std::vector<Ref<SceneObject>> links;
    size_t shownLinks = 0;

    REFLECT(Medallion)
};
