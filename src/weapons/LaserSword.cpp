#include "weapons/LaserSword.h"

#include "core/GameObjectAnimationExtension.h"
#include "duel/Ground.h"
#include "engine/ComponentNames.h"
#include "fighters/Character.h"
#include "sound/AudioManager.h"
#include "weapons/Emission.h"

static const NamedComponent<LaserSword> ADDED;

void LaserSword::CompleteTemplate()
{
    constexpr float bladeRoot = -34; // units from the middle
    ShowPicture("weapon/7-hilt");

    SceneObject* root = SceneObject::CreateTemplate("BladeRoot", GetTransform());
    root->SetLocalPosition({bladeRoot, 0});
    Sprite* blade = AddPicture("Blade", "weapon/7-blade");
    blade->Owner()->SetParent(root);
    blade->GetTransform()->SetLocalPosition({-bladeRoot, 0});
    blade->sortingOrder = 0; // behind the hilt
    bladeScaler = root->Add<TweenScale>();
    bladeScaler->beginScale = {1, 1, 1};
    bladeScaler->endScale = {0, 1, 1};
    bladeScaler->duration = 0.25f;
    bladeScaler->ignoreTimeScale = false;
    bladeScaler->SetEnabled(false);

    bladeTrigger = Owner()->GetInChildren<Collider>();
    bladeTrigger->SetTrigger(true);
}

void LaserSword::OnCreate()
{
    WeaponGeneral::OnCreate();
    disableAngularVelocityBorder = 0.3f;
}

void LaserSword::Shoot()
{
    WeaponGeneral::Shoot();
    AudioManager::StopAudioWithKey(idleSound);
}

void LaserSword::OnCollisionEnter(const Collision& collision)
{
    WeaponGeneral::OnCollisionEnter(collision);
    if (isBladeActive && CharacterBase::IsGroundCollision(collision))
        TurnOffBlade();
}

void LaserSword::TurnOffBlade()
{
    bladeScaler->SetEndState();
    if (const SceneObject* glow = IdleEffect())
        GameObjectAnimationExtension::StopFX(glow, true);
    if (Emission* emission = CachedEmission())
        emission->StopTrails();
    SetIsBladeActive(false);
}

void LaserSword::SetIsBladeActive(bool value)
{
    if (isBladeActive == value)
        return;
    isBladeActive = value;
    if (!value)
        AudioManager::PlayAudioWithKey("laser_sword_off");
}

void LaserSword::SetIsCharacterDamaged(bool value)
{
    if (isCharacterDamaged == value)
        return;
    isCharacterDamaged = value;
    if (value)
        AudioManager::PlayAudioWithKey("laser_sword_character_hit");
}

void LaserSword::SetCollidersEnabled(bool isEnabled)
{
    const bool isFinishing = IsTargetFinishHim();
    WeaponGeneral::SetCollidersEnabled(isEnabled || isFinishing);
    if (isFinishing)
        LeaveLastBlowTo(bladeTrigger);
}

void LaserSword::OnTriggerEnter(Collider* other)
{
    if (!isCollideEnabled)
        return;
    CollisionInfo info = HitThroughTrigger(bladeTrigger, other);
    if (auto* character = other->Owner()->GetInParents<Character>())
    {
        if (OnlyTouches(*character))
            return;
        Collided(info);
        isCollideEnabled = true; // it goes on cutting
        if (character->IsFinishHim())
            Finish(character, info);
        SetIsCharacterDamaged(true);
    }
    else if (isBladeActive && other->Owner()->GetInParents<Ground>())
        AudioManager::PlayAudioWithKey("laser_sword_blade_ground_hit");
}
