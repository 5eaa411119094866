#pragma once

#include "fatalities/FatalityBase.h"

#include "core/AssetLink.h"

// The shooter hops on the victim's head with the skateboard, pushes him into the ground and kicks his head off.
class FatalitySkateboard : public FatalityBase
{
public:
    static constexpr std::string_view ANIMATION_NAME = "fatality_skateboard_final", SKATE_HIT = "Skate_Hit",
                                      FOOTBALL_KICK = "Football_Kick";

    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;

private:
    Routine StartFatalityAnimation();
    bool IsRightSide();
    bool IsSkaterLeft();
    void Skater_Event(int32_t track, const EventData* event);
    Routine BuryInGround();
    void DoFreekick();
    void DropBoard();

    // Template values
    float delayBeforeStart = 0; // seconds
    float checkingGroundDistance = 0; // the ground's height is checked this many units left and right of the victim
    float burialDepth = 0; // units per hop
    float oneKickBuringDuration = 0; // seconds
    Vector2 headDirection; // units/s, away from the skater
    AssetLink groundEffectPrefab;

    Ref<Character> skater;
    Ref<WeaponGeneral> board;
    bool isRight = false; // the head flies to the right, and the skater lands on the left
    Vector3 currentPosition; // the victim's, after the hops so far

    REFLECT(FatalitySkateboard, delayBeforeStart, checkingGroundDistance, burialDepth, oneKickBuringDuration,
            headDirection, groundEffectPrefab)
};
