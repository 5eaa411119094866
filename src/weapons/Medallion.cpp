#include "weapons/Medallion.h"

#include "duel/Ground.h"
#include "duel/Level.h"
#include "engine/ComponentNames.h"
#include "fighters/Character.h"
#include "sound/AudioManager.h"
#include "ui/TweenScale.h"

static const NamedComponent<Medallion> ADDED;

void Medallion::UpdateWeapon(float deltaTime)
{
    WeaponGeneral::UpdateWeapon(deltaTime);
    if (isFlying && !isRagdollActive)
        LetChainSwing();
    ShowNextLink();
}

void Medallion::LetChainSwing()
{
    constexpr int32_t linkCount = 5;
    constexpr float linkLength = 26, medalRadius = 40; // units

    isRagdollActive = true;
    ShowPicture("weapon/66-medal");
    const Vector3 back = velocity.Normalized() * -1, start = GetTransform()->Position() + back * medalRadius;
    RigidBody* previous = CachedRigidbody();
    Vector3 anchor = GetTransform()->ToLocal(start);
    for (int32_t i = 0; i < linkCount; i++)
    {
        SceneObject* link = SceneObject::Create("Link", level->WeaponsTransform());
        links.push_back(link);
        link->SetLayer(Layer::IgnoreCharacterCollisions);
        link->SetPosition(start + back * (linkLength * (static_cast<float>(i) + 0.5f)));
        link->SetRotation(Quaternion::AboutZ(back.XY().Angle()));
        auto* picture = link->Add<Sprite>();
        picture->SetPicture("weapons/66", "weapon/66-link");
        picture->sortingLayer = SortingLayer::Weapons;
        picture->isVisible = false;
        link->Add<SphereCollider>()->SetSphere({}, linkLength / 4);
        auto* body = link->Add<RigidBody>();
        body->SetMass(CachedRigidbody()->Mass() / 10);
        body->SetVelocity(CachedRigidbody()->Velocity());
        link->Add<HingeJoint>()->Connect(previous, {-linkLength / 2, 0}, anchor);
        previous = body;
        anchor = {linkLength / 2, 0};
    }
}

// The chain runs out of the hand, one link in each step.
void Medallion::ShowNextLink()
{
    if (shownLinks == links.size())
        return;
    if (SceneObject* link = links[shownLinks++])
        link->Get<Sprite>()->isVisible = true;
}

// The chain moves along and stops. Otherwise it would fling the medal away, or drag it on through the fighter it has
// hit.
void Medallion::ForceWeaponParams(const WeaponParams& params)
{
    const Vector3 before = GetTransform()->Position();
    WeaponGeneral::ForceWeaponParams(params);
    for (SceneObject* link : links)
        if (link)
        {
            link->SetPosition(link->Position() + GetTransform()->Position() - before);
            link->Get<RigidBody>()->SetVelocity({});
        }
}

ICollidable* Medallion::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (dynamic_cast<Ground*>(collidedObject) && isFlying)
        AudioManager::PlayAudioWithKey("chain_drop");
    if (auto* character = dynamic_cast<Character*>(collidedObject))
    {
        const bool isLast = character->IsFinishHim();
        Explode(isLast, isLast);
    }
    return collidedObject;
}

void Medallion::OnDestroy()
{
    WeaponGeneral::OnDestroy();
    for (SceneObject* link : links)
        if (link)
            TweenScale::ShrinkAway(link);
}
