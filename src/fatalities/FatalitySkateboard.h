#pragma once

#include "fatalities/FatalityBase.h"

#include "core/AssetLink.h"

// Three hops on his head, each a shin deeper, then a heel kick without looking. No comment.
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

    // Template values
    float delayBeforeStart = 0; // seconds
    float checkingGroundDistance = 0; // units to either side where the skater may land
    float burialDepth = 0; // units a hop
    float oneKickBuringDuration = 0; // seconds
    Vector2 headDirection; // units/s, away from the skater
    AssetLink groundEffectPrefab;

    Ref<Character> skater;
    Ref<WeaponGeneral> board;
    bool isRight = false; // is where the head goes; the skater lands on the other side
    Vector3 currentPosition; // after all hops so far

    REFLECT(FatalitySkateboard, delayBeforeStart, checkingGroundDistance, burialDepth, oneKickBuringDuration,
            headDirection, groundEffectPrefab)
};
