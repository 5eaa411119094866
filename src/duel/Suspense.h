#pragma once

#include "engine/Component.h"

class WeaponGeneral;

// Creates tension around a throw: the music becomes quiet, a heart beats while the player aims, and time slows down
// when the weapon is close to its target. A component of the level.
class Suspense : public Component
{
public:
    enum class Music
    {
        Full,
        Quiet,
        Silent
    };
    void Update(Music music, bool isAiming, float deltaTime);
    static bool IsTimeSlow();
    void SetIsTimeSlow(bool value);
    void OnDisable() override;

private:
    float beatTime = 0, musicVolume = 1; // seconds since the last heartbeat; share of the full volume
    Ref<WeaponGeneral> slowed; // the last weapon for which time was slowed down

    REFLECT(Suspense)
};
