#pragma once

#include "weapons/WeaponGeneral.h"

// A flag that is thrown like a spear. Its cloth flutters.
class Flag : public WeaponGeneral
{
public:
    void OnCreate() override;
    void SetIsWeaponVisible(bool value) override;
    void UpdateWeapon(float deltaTime) override;

protected:
    void CompleteTemplate() override;

private:
    Ref<Sprite> flagMesh; // the cloth
    float flutter = 0;    // phase of the flutter, in degrees

    REFLECT(Flag, flagMesh)
};
