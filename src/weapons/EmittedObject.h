#pragma once

#include "core/AssetLink.h"
#include "core/CollisionInfo.h"
#include "duel/LevelObject.h"
#include "duel/PendingAction.h"

class CharacterBase;
class Level;

// A small piece that a weapon leaves behind: a flame, a drop of acid. It hurts over time, once: whoever it meets in
// flight, or whoever lies down in it later, as long as it smoulders.
class EmittedObject : public LevelObject
{
public:
    void Init(Level* newLevel, Vector3 velocity);
    virtual void UpdateObject(float deltaTime); // the level's fixed step
    virtual void RemoveObject();                // it makes room for newer ones

    void SetObjectCollider(Collider* collider) { objectCollider = collider; }

    void OnCollisionEnter(const Collision& collision) override;
    void OnTriggerEnter(Collider* other) override;

protected:
    virtual void Activate(CharacterBase* character, Collider* part);
    virtual void OnGroundCollided(Collider* ground, Vector3 point);
    virtual void AffectCharacters(Vector3 position, float radius);
    void AffectAtPosition(Vector2 position);
    void AffectCharacter(CharacterBase* character, Vector3 position, float radius);
    void DestroyColliders(); // from now on it lies in wait, and the turn may end
    void StopEffect();
    void Burn(CharacterBase* character, Collider* part); // in flight

    // Template values
    WeaponType weaponType{};
    PeriodicalDamageInfo damageInfo;
    AssetLink emitEffectPrefab;
    float emitRadius = 0;
    Ref<Collider> objectCollider;
    float characterCollisionDelay = 0.1f; // seconds in which it passes whoever it springs from

    Ref<Level> level;
    bool isActivated = false;   // spent as a projectile
    bool isNeedDestroy = false; // it has done its harm, and goes once its effect has died out
    float lifeTime = 0;         // seconds so far
    Ref<SceneObject> emitEffect;
    PendingAction flight;

private:
    REFLECT(EmittedObject, weaponType, damageInfo, emitEffectPrefab, emitRadius, objectCollider,
            characterCollisionDelay)
};
