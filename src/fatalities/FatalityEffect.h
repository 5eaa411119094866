#pragma once

#include "core/AssetLink.h"
#include "core/FighterTypes.h"
#include "engine/Component.h"
#include "engine/Maths.h"

#include <vector>

class FatalityManager;

ENUM(BrutalityEffectType, None = 0, Started = 1, Finished = 2) // the moment of a brutality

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

// The effects of one finishing scene, for each build of body, and the pieces that it throws out. It only spawns: all of
// them end by themselves or with their parent.
class FatalityEffect : public Component
{
public:
    // In the world, turned by `euler` (degrees).
    void EmitExplodeEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitBloodEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitAcidEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitShockEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitFireEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitFreezeEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    void EmitBrainEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler); // shakes the camera
    void EmitGutsEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler); // so does this
    void EmitEffect(CharacterType type, Transform* parent, Vector3 position, Vector3 euler); // all but the ice

    // Pieces, only where bodies may come apart. The direction's length counts.
    void EmitBrain(Transform* parent, Vector3 position, Vector3 direction); // and two eyes
    void EmitGuts(Transform* parent, Vector3 position, Vector3 direction);

    static SceneObject* EmitEffect(const AssetLink& effect, Transform* parent, Vector3 position, Vector3 euler);
    void EmitObject(const AssetLink& piece, Transform* parent, Vector3 position, Vector3 velocity) const;

    // One in each corner of the screen, turned inwards; and where its corners will be if it is turned.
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
