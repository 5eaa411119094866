#pragma once

#include "core/AssetLink.h"
#include "duel/LevelObject.h"
#include "render/EmittedSystemInfo.h"
#include "weapons/EmissionSettings.h"

class Level;
class WeaponGeneral;

// The effects that a weapon shows, such as a trail or an explosion, and the pieces that it splits into.
class Emission : public Component
{
public:
    void EmitOnShoot(Vector3 position, Transform* parent = nullptr) { Show(onShootEffect, position, parent); }
    void EmitOnActivate(Vector3 position, Transform* parent);
    void EmitOnCollision(Vector3 position, Transform* parent = nullptr) { Show(onCollisionEffect, position, parent); }
    void EmitOnHit(Vector3 position, Transform* parent) { Show(onHitEffect, position, parent); }
    void EmitOnHitDriveInto(Vector3 position, Transform* parent);
    void EmitOnExplosion(Vector3 position, Transform* parent = nullptr) { Show(onExplosionEffect, position, parent); }

    SceneObject* StartIdleEffect(Transform* parent, Vector3 position, Vector2 velocity, EmitType type); // may be none
    void StopIdle();
    void StartTrails(Transform* parent, Vector3 position, Vector2 velocity, EmitType type);
    void StopTrails();
    static SceneObject* InstantiatePrefab(const SceneObject* prefab, Transform* parent, Vector3 position);
    static void AddObject(SceneObject* object, Transform* parent, Vector3 position);

    // Creates one piece for each entry of emittedObjectsPrefabs. In an online match the main device decides how they
    // fly, and sends that to the other device.
    virtual void EmitObjects(Level* level, Vector3 position, float angle, float velocity);
    virtual std::vector<EmissionSettings> CreateEmissionObjectsSettings(Vector3 position, float angle, float velocity);
    virtual void EmissionMultiplayerMessage(Level* level, const std::vector<EmissionSettings>& settings,
                                            const std::vector<int32_t>* numbers);
    virtual void CreateEmittedObjects(Level* level, const std::vector<EmissionSettings>& settings);
    static void CreateEmittedObjects(Level* level, const std::vector<Ref<LevelObject>>& prefabs,
                                     const std::vector<EmissionSettings>& settings);

    const std::vector<Ref<LevelObject>>& EmittedObjectsPrefabs() const { return emittedObjectsPrefabs; }
    void SetHitEffect(const std::string& name) { onHitEffect = AssetLink("effects/" + name); } // from the effects table

protected:
    // The indexes of the last pieces in emittedObjectsPrefabs, if they were picked at random; otherwise null.
    virtual const std::vector<int32_t>* PickedNumbers() const { return nullptr; }
    bool IsLeftToOtherDevice(Level* level) const; // true: the turn waits for the other device's message
    // Returns the piece if it is a weapon, otherwise null.
    static WeaponGeneral* CreateEmittedObject(Level* level, const LevelObject* prefab,
                                              const EmissionSettings& settings);

    // Template values. An empty link shows nothing
    AssetLink onShootEffect, onActivateEffect;
    AssetLink onCollisionEffect{"effects/GroundHit"};
    AssetLink onHitEffect{"effects/HitBlunt"};
    AssetLink onHitDriveIntoEffect{"effects/HitSlash"};
    AssetLink onExplosionEffect{"effects/Explosion"};
    AssetLink idleEffect;
    AssetLink trailEffect{"effects/Trail"}, anotherTrailEffect;

    std::vector<Ref<LevelObject>> emittedObjectsPrefabs; // weapons and emitted objects, from pieces.json
    float angle = 0; // degrees: direction of the first piece, unless a flag below changes it
    float velocity = 0; // units/s; below 0: the speed passed to EmitObjects()
    float spreadAngle = 0; // degrees from the first to the last piece; 360: all round
    bool isEvenlySpread = false; // otherwise all fly the same way
    bool isRandomEmitAngle = false;
    bool isDependentByEmitAngle = false; // true: the angle passed to EmitObjects() replaces `angle`

private:
    void Show(const AssetLink& effect, Vector3 position, Transform* parent, bool isActivatable = false);

    Ref<SceneObject> trail, secondTrail, idle;

    REFLECT_IN_SOURCE(Emission)
};
