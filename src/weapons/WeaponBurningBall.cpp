#include "weapons/WeaponBurningBall.h"

#include "duel/Ground.h"
#include "duel/Level.h"
#include "duel/Location.h"
#include "engine/ComponentNames.h"
#include "engine/Template.h"
#include "sound/AudioManager.h"
#include "weapons/Emission.h"
#include "weapons/EmittedObject.h"

#include <algorithm>
#include <cmath>

static const NamedComponent<WeaponBurningBall> ADDED;

void WeaponBurningBall::OnCreate()
{
    WeaponGeneral::OnCreate();
    disableSqrVelocityBorder = 70;
    disableAngularVelocityBorder = 0.2f;
}

void WeaponBurningBall::UpdateWeapon(float deltaTime)
{
    WeaponGeneral::UpdateWeapon(deltaTime);
    SpinPicture(deltaTime);
}

ICollidable* WeaponBurningBall::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (collidedObject)
    {
        if (Emission* emission = CachedEmission())
            emission->StopTrails();
        if (isActive && dynamic_cast<Ground*>(collidedObject) && velocity.Length() > minSpeedForSpawnFire)
            LeaveFire(info.position.x);
    }
    CachedRigidbody()->SetMaxAngularVelocity(std::numeric_limits<float>::infinity());
    isRotateFromDirection = false;
    return collidedObject;
}

void WeaponBurningBall::LeaveFire(float x)
{
    constexpr float leastDistance = 20; // units between two fires
    const Vector3 place = level->Location()->GetPositionOnFloor(x);
    const bool isBurning = std::any_of(spawnFirePositions.begin(), spawnFirePositions.end(),
                                       [&](Vector3 fire) { return std::abs(fire.x - place.x) < leastDistance; });
    if (isBurning || !emittedFirePrefab)
        return;

    EmittedObject* fire = Instantiate(emittedFirePrefab.Get());
    level->AddEmittedObject(fire);
    fire->GetTransform()->SetPosition(place);
    fire->Init(level, {});
    spawnFirePositions.push_back(place);
    AudioManager::PlayAudioWithKey("fire_start");
    AudioManager::PlayAudioWithKey("burning_ball_ground_hit");
}
