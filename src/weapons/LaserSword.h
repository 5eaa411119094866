#pragma once

#include "ui/TweenScale.h"
#include "weapons/WeaponGeneral.h"

// Its blade cuts through fighters, and switches off when the hilt hits the ground.
class LaserSword : public WeaponGeneral
{
public:
    void OnCreate() override;
    void Shoot() override;
    void OnCollisionEnter(const Collision& collision) override;
    void OnTriggerEnter(Collider* other) override;
    void SetCollidersEnabled(bool isEnabled) override;

    bool IsBladeActive() const { return isBladeActive; }
    void SetIsBladeActive(bool value);
    bool IsCharacterDamaged() const { return isCharacterDamaged; }
    void SetIsCharacterDamaged(bool value);

protected:
    void CompleteTemplate() override;

private:
    void TurnOffBlade();

    // Template values
    Ref<TweenScale> bladeScaler;
    Ref<Collider> bladeTrigger;

    bool isBladeActive = true;
    bool isCharacterDamaged = false;

    REFLECT(LaserSword, bladeScaler, bladeTrigger)
};
