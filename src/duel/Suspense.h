#pragma once

#include "engine/Component.h"

class WeaponGeneral;

// While all hangs on one throw the music holds its breath, a heart beats, and on the weapon's last way time is slow.
// Beside the level.
class Suspense : public Component
{
public:
    void Update(bool isHushed, bool isAiming, float deltaTime);
    static bool IsTimeSlow();
    void SetIsTimeSlow(bool value);
    void OnDisable() override;

private:
    float beatTime = 0, musicVolume = 1; // seconds since the heart last beat
    Ref<WeaponGeneral> slowed; // the last for which time has slowed

    REFLECT(Suspense)
};
