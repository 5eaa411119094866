#pragma once

#include "core/AssetLink.h"
#include "core/FighterTypes.h"
#include "engine/Component.h"
#include "engine/Maths.h"

#include <vector>

class FatalityManager;

ENUM(BrutalityEffectType, None = 0, Started = 1, Finished = 2) // the moment of the scene at which the effect shows

struct FatalityParticleSystemInfo
{
    CharacterType characterType{};
    AssetLink effectPrefab;

    REFLECT(FatalityParticleSystemInfo, characterType, effectPrefab)
};

struct BrutalityEffectInfo
{
    BrutalityEffectType type{};
    AssetLink effectPrefab;

    REFLECT(BrutalityEffectInfo, type, effectPrefab)
};

// An effect that hangs on a bone.
struct BoneParticleSystem
{
    std::string boneName;
    AssetLink link;

    REFLECT_IN_SOURCE(BoneParticleSystem)
};

// The effects of one finishing scene, chosen by the fighter's build, and the pieces that fly out of him. This class
// only creates them; they end by themselves or with their parent.
class FatalityEffect : public Component
{
public:
    // `position` is in world space, `euler` in degrees.
    void EmitExplodeEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitBloodEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitAcidEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitShockEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitFireEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitFreezeEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    // These two shake the camera. They do nothing if GlobalSettings::AllowBreakPart is off.
    void EmitBrainEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitGutsEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    // All the effects above except the freeze effect.
    void EmitEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);

    // Make pieces fly if GlobalSettings::AllowBreakPart is on. Their speed is multiplied by the direction's length.
    void EmitBrain(Transform* parent, Vector3 position, Vector3 direction); // and two eyes
    void EmitGuts(Transform* parent, Vector3 position, Vector3 direction);

    static SceneObject* EmitEffect(const AssetLink& effect, Transform* parent, Vector3 position, Vector3 euler);
    void EmitObject(const AssetLink& piece, Transform* parent, Vector3 position, Vector3 velocity) const;

    // Shows the effects of this type in each corner of the screen. The layout for the other orientation gets them too,
    // in case the screen is rotated.
    void EmitGUICameraEffects(BrutalityEffectType type) const;

    std::vector<BrutalityEffectInfo> fatalityGUICameraEffects; // template value

private:
    using Effects = std::vector<FatalityParticleSystemInfo>;
    static void EmitInCorners(const AssetLink& effect, Transform* layouter, Vector2 size);
    static void Emit(const Effects& effects, CharacterType type, Transform* parent, Vector3 position, Vector3 euler);

    // Template values
    Effects explodeEffects, bloodEffects, acidEffects, shockEffects, fireEffects, freezeEffects, brainEffects,
        gutsEffects;
    AssetLink gutsPrefab, brainPrefab, eyePrefab;
    float minForceGuts = 0, maxForceGuts = 0, minForceBrain = 0, maxForceBrain = 0; // units/s
    float minForceEye = 0, maxForceEye = 0;
    Vector3 angularVelosityParts; // radians/s

    REFLECT(FatalityEffect, explodeEffects, bloodEffects, acidEffects, shockEffects, fireEffects, freezeEffects,
            brainEffects, gutsEffects, fatalityGUICameraEffects, gutsPrefab, brainPrefab, eyePrefab, minForceGuts,
            maxForceGuts, minForceBrain, maxForceBrain, minForceEye, maxForceEye, angularVelosityParts)
};
