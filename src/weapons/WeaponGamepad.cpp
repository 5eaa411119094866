#include "weapons/WeaponGamepad.h"

#include "duel/Level.h"
#include "engine/ComponentNames.h"
#include "engine/Particles.h"
#include "sound/AudioManager.h"

#include <cmath>

static const NamedComponent<WeaponGamepad> ADDED;

void WeaponGamepad::CompleteTemplate()
{
    constexpr float pictureWidth = 100; // units at size 1, rounded
    auto* rings = SceneObject::CreateTemplate("Field", GetTransform())->Add<ParticleSystem>();
    const float size = periodicalDamageInfo.radius * 2 / pictureWidth;
    rings->atlasName = "effects";
    rings->regionNames = {"effect/ring"};
    rings->playsOnEnable = false;
    rings->isLooped = true;
    rings->rate = 4;
    rings->lifetime = {0.45f, 0.45f};
    rings->size = {size, size};
    rings->sizeOverLife = Curve({{0, 0.2f}, {1, 1}});
    rings->alphaOverLife = Curve({{0, 0.9f}, {0.7f, 0.6f}, {1, 0}});
    rings->sortingLayer = SortingLayer::FX_Weapon_Front;
    activationAnimation = rings;
}

void WeaponGamepad::Init(Level* newLevel)
{
    WeaponGeneral::Init(newLevel);
    emitOnCollideMinVelocity = 0;
}

void WeaponGamepad::OnTapActivation()
{
    BeginTurningUpright();
    RigidBody* body = CachedRigidbody();
    body->SetKinematic(true);
    body->SetVelocity({});
    body->SetAngularVelocity({});
    activationAnimation->Play();
    StartDamageField();
}

float WeaponGamepad::Angle() const { return GetTransform()->Euler().z; }

void WeaponGamepad::SetAngle(float degrees)
{
    GetTransform()->SetEuler({0, GetTransform()->Forward().z < 0 ? 180.0f : 0.0f, degrees});
}

// Slows the weapon's present spin down evenly, until it is upright.
void WeaponGamepad::BeginTurningUpright()
{
    constexpr float slowestTurn = 0.2f; // seconds by which slowing down may lengthen the turn
    const float side = GetTransform()->Forward().z < 0 ? -1.0f : 1.0f;
    const float spin = CachedRigidbody()->AngularVelocity().z * degreesPerRadian * side;
    const float angle = Angle();
    if (spin == 0)
    {
        SetAngle(0);
        return;
    }
    const float duration = angle / std::abs(spin) + slowestTurn;
    angVelocity = {0, 0, spin};
    angAcceleration = {0, 0, 2 * (-angle - spin * duration) / (duration * duration)};
    isRotationWillFinish = true;
}

void WeaponGamepad::TurnUpright(float deltaTime)
{
    const float before = Angle();
    angVelocity += angAcceleration * deltaTime;
    SetAngle(before + angVelocity.z * deltaTime);
    if (Angle() <= before)
        return;
    isRotationWillFinish = false; // the angle has passed 0
    SetAngle(0);
}

void WeaponGamepad::UpdateWeapon(float deltaTime)
{
    WeaponGeneral::UpdateWeapon(deltaTime);
    if (isActivated)
    {
        time += deltaTime;
        if (time >= periodicalDamageInfo.duration)
            activationAnimation->Stop();
        if (time >= activationDuration)
        {
            CachedRigidbody()->SetKinematic(!isActive);
            AudioManager::StopAudioWithKey(activationSound);
            AudioManager::StopAudioWithKey(activationFlyingSound);
        }
    }
    if (isRotationWillFinish)
        TurnUpright(deltaTime);
}

ICollidable* WeaponGamepad::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (collidedObject)
    {
        Disabled(false);
        Vanish(info.position);
    }
    return collidedObject;
}

void WeaponGamepad::StopAllSounds()
{
    WeaponGeneral::StopAllSounds();
    AudioManager::StopAudioWithKey(activationSound);
}
