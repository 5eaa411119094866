#include "weapons/EmittedObject.h"

#include "core/GameObjectAnimationExtension.h"
#include "core/WeaponType.h"
#include "duel/Ground.h"
#include "duel/Level.h"
#include "duel/Location.h"
#include "engine/ComponentNames.h"
#include "engine/Particles.h"
#include "engine/Random.h"
#include "engine/Template.h"
#include "fighters/Character.h"
#include "fighters/CharacterDamageHandler.h"
#include "render/ParticleSystemAutoDestroy.h"

static const NamedComponent<EmittedObject> ADDED;

void EmittedObject::Init(Level* newLevel, Vector3 velocity)
{
    level = newLevel;
    flight = PendingAction(level);
    if (const SceneObject* prefab = emitEffectPrefab.IsEmpty() ? nullptr : emitEffectPrefab.GetAsset())
    {
        emitEffect = Instantiate(prefab, GetTransform());
        if (auto* end = emitEffect->Get<ParticleSystemAutoDestroy>())
            end->Destroy(); // the effect is removed with the piece instead
    }
    damageInfo.weaponType = weaponType;
    if (auto* body = Owner()->Get<RigidBody>())
        body->SetVelocity(velocity);
}

void EmittedObject::UpdateObject(float deltaTime)
{
    constexpr float longestFlight = 5; // seconds
    lifeTime += deltaTime;
    if (lifeTime > longestFlight && !isActivated)
    {
        isActivated = true;
        DestroyColliders();
    }

    const auto* particles = emitEffect ? emitEffect->Get<ParticleSystem>() : nullptr;
    const bool isSeen = particles && particles->IsAlive();
    if (!isSeen && (isNeedDestroy || (isActivated && !particles)))
        level->RemoveEmittedObject(this);
    else if (!isNeedDestroy)
        AffectCharacters(GetTransform()->Position(), emitRadius);
}

void EmittedObject::RemoveObject()
{
    if (!isNeedDestroy)
    {
        StopEffect();
        isNeedDestroy = true;
    }
    if (!isActivated)
    {
        isActivated = true;
        DestroyColliders();
    }
}

void EmittedObject::OnCollisionEnter(const Collision& collision)
{
    auto* struck = collision.otherCollider->Owner()->GetInParents<ICollidable>();
    if (!struck || isActivated)
        return;
    if (dynamic_cast<Ground*>(struck))
        OnGroundCollided(collision.otherCollider,
                         collision.points.empty() ? GetTransform()->Position() : collision.points.front());
    else if (auto* character = dynamic_cast<CharacterBase*>(struck))
        Burn(character, collision.otherCollider);
}

void EmittedObject::OnTriggerEnter(Collider* other)
{
    auto* character = dynamic_cast<CharacterBase*>(other->Owner()->GetInParents<ICollidable>());
    if (character && !isActivated)
        Burn(character, other);
}

void EmittedObject::Burn(CharacterBase* character, Collider* part)
{
    if (lifeTime <= characterCollisionDelay)
        return;
    isActivated = true;
    Activate(character, part);
    DestroyColliders();
}

void EmittedObject::OnGroundCollided(Collider*, Vector3 point)
{
    GetTransform()->SetPosition({point.x, level->Location()->GetPositionOnFloor(point.x).y, 0});
    AffectAtPosition(point.XY());
}

void EmittedObject::AffectAtPosition(Vector2 position)
{
    Owner()->SetLayer(Layer::Character);
    isActivated = true;
    AffectCharacters(position, emitRadius);
    DestroyColliders();
}

void EmittedObject::AffectCharacters(Vector3 position, float radius)
{
    if (!level->IsWeaponReleased())
        return;
    for (Character* character : {level->ActiveCharacter(), level->InactiveViveze()})
        if (character)
            AffectCharacter(character, position, radius);
}

// Hurts only a fighter who is falling or lying.
void EmittedObject::AffectCharacter(CharacterBase* character, Vector3 position, float radius)
{
    const CharacterDamageHandler* handler = character->DamageHandler();
    if (!character->RootRigidBody() || !handler || handler->IsSpared())
        return;
    std::vector<Collider*> parts = character->AffectedObjects(position, radius);
    std::erase_if(parts, [](const Collider* part) { return part->Owner()->Layer() == Layer::CharacterParts; });
    if (!parts.empty())
        Activate(character, Random::Game.Pick(parts));
}

void EmittedObject::Activate(CharacterBase* character, Collider* part)
{
    if (!isActivated || isNeedDestroy)
        return;
    if (CharacterDamageHandler* handler = character->DamageHandler())
        handler->ApplyPeriodicalDamage(damageInfo, part);
    StopEffect();
    isNeedDestroy = true;
}

void EmittedObject::StopEffect()
{
    if (emitEffect)
        GameObjectAnimationExtension::StopFX(emitEffect);
}

void EmittedObject::DestroyColliders()
{
    if (objectCollider)
        objectCollider->Destroy();
    if (auto* body = Owner()->Get<RigidBody>())
        body->Destroy();
    flight.End();
}
