#pragma once

#include "core/AssetLink.h"
#include "core/CollisionInfo.h"
#include "duel/LevelObject.h"
#include "duel/PendingAction.h"

class CharacterBase;
class Level;

// A small piece that a weapon leaves behind, such as a flame or a drop of acid. The first fighter whom it strikes, or
// who later falls on it, takes damage over time.
class EmittedObject : public LevelObject
{
public:
    void Init(Level* newLevel, Vector3 velocity);
    virtual void UpdateObject(float deltaTime); // called in the level's fixed step
    virtual void RemoveObject();                // ends it early, to make room for newer objects

    void SetObjectCollider(Collider* collider) { objectCollider = collider; }

    void OnCollisionEnter(const Collision& collision) override;
    void OnTriggerEnter(Collider* other) override;

protected:
    virtual void Activate(CharacterBase* character, Collider* part);
    virtual void OnGroundCollided(Collider* ground, Vector3 point);
    virtual void AffectCharacters(Vector3 position, float radius);
    void AffectAtPosition(Vector2 position);
    void AffectCharacter(CharacterBase* character, Vector3 position, float radius);
    void DestroyColliders(); // stops the piece; the turn no longer waits for it
    void StopEffect();
    void Burn(CharacterBase* character, Collider* part); // called if the flying piece strikes a fighter

    // Template values
    WeaponType weaponType{};
    PeriodicalDamageInfo damageInfo;
    AssetLink emitEffectPrefab;
    float emitRadius = 0;
    Ref<Collider> objectCollider;
    float characterCollisionDelay = 0.1f; // seconds after its start in which striking a fighter does nothing

    Ref<Level> level;
    bool isActivated = false;   // its flight is over
    bool isNeedDestroy = false; // hurts nobody any more, and is removed when its effect has faded
    float lifeTime = 0;         // seconds so far
    Ref<SceneObject> emitEffect;
    PendingAction flight;

private:
    REFLECT(EmittedObject, weaponType, damageInfo, emitEffectPrefab, emitRadius, objectCollider,
            characterCollisionDelay)
};
