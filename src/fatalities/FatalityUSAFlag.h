#pragma once

#include "fatalities/FatalitySatelite.h"

// A flag falls on the victim, point down. He shoots up, hangs in the air while fireworks go off round him, and falls.
class FatalityUSAFlag : public FatalitySatelite
{
public:
    static constexpr std::string_view BODY_SLOT_NAME = "skeleton_body";

    void StopFatality() override;
    void ExplodeCharacter(bool isNeedBloodEffects) override;

protected:
    void SetSateliteVelocity() override { FallStraight(); }
    void ObserverPhysics_EventTriggerEnter(Collider* other) override;

private:
    struct SoundElement
    {
        std::string soundName;
        float time = 0; // seconds after the fireworks begin

        REFLECT(SoundElement, soundName, time)
    };
    Routine LightFireworks();
    Routine PlayLater(SoundElement sound);
    void HangInTheAir();
    void LetFall();

    // Template values
    float jumpForce = 0; // the upward speed in units/s, divided by 10
    float explodeCharacterForce = 0; // units/s
    float fireworksDelay = 1; // seconds from the flag's hit to the fireworks
    AssetLink fireworksEffectPrefab;
    std::vector<SoundElement> sounds;

    bool isLit = false;

    REFLECT(FatalityUSAFlag, jumpForce, explodeCharacterForce, fireworksDelay, fireworksEffectPrefab, sounds)
};
