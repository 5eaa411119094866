#pragma once

#include "fatalities/FatalitySatelite.h"

// A flag from the sky, point down, into his trousers. Up he goes, hangs in the air, ssss: he is the firework.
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
        float time = 0; // seconds after the burst

        REFLECT(SoundElement, soundName, time)
    };
    Routine LightFireworks();
    Routine PlayLater(SoundElement sound);
    void HangInTheAir();
    void LetFall();

    // Template values
    float jumpForce = 0; // tenths of units/s
    float explodeCharacterForce = 0; // units/s
    float fireworksDelay = 1; // seconds from the throw to its top
    AssetLink fireworksEffectPrefab;
    std::vector<SoundElement> sounds;

    bool isLit = false;

    REFLECT(FatalityUSAFlag, jumpForce, explodeCharacterForce, fireworksDelay, fireworksEffectPrefab, sounds)
};
