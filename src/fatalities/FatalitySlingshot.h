#pragma once

#include "fatalities/FatalityBase.h"

class Locker;

// A school locker encloses the victim. Its door opens, he falls out, and his head comes off and rolls away.
class FatalitySlingshot : public FatalityBase
{
public:
    static constexpr std::string_view HEAD_BONE = "head";

    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;

private:
    Routine DropLocker(float delay);
    Routine LoseHead();
    void Locker_OnCharacterHit();
    void Locker_OnGroundStuck();
    void Locker_OnCreak();
    void Locker_OnOpenDoor();

    // Template values
    Ref<Locker> lockerPrefab;
    float lockerAppearDelay = 2; // seconds
    float lockerFallingHeight = 700, lockerFallDuration = 0.5f; // units, seconds
    Vector2 lockerOffset; // units from the victim's feet; x is mirrored if the victim faces right
    float delayBeforeHeadSeparationNormal = 1; // seconds after the door has opened

    Ref<Locker> locker;

    REFLECT(FatalitySlingshot, lockerPrefab, lockerAppearDelay, lockerFallingHeight, lockerFallDuration, lockerOffset,
            delayBeforeHeadSeparationNormal)
};
