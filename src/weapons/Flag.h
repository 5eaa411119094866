#pragma once

#include "weapons/WeaponGeneral.h"

// A spear whose cloth flutters.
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
    float flutter = 0;    // degrees

    REFLECT(Flag, flagMesh)
};
