#include "weapons/Syringe.h"

#include "engine/ComponentNames.h"

#include <cmath>

static const NamedComponent<Syringe> ADDED;

void Syringe::CompleteTemplate()
{
    constexpr float barrelX = -26, pistonX = -16; // units from the weapon's middle
    ShowPicture("weapon/16-barrel");
    Owner()->GetInChildren<Sprite>()->GetTransform()->SetLocalPosition({barrelX, 0});
    piston = AddPicture("Piston", "weapon/16-piston");
    piston->GetTransform()->SetLocalPosition({pistonX, 0});
    piston->sortingOrder = 0; // behind the barrel
}

void Syringe::DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth)
{
    WeaponGeneral::DriveInto(collidedObject, info, depth);
    needsToInject = true;
    pistonInitialPositionX = piston->GetTransform()->LocalPosition().x;
}

void Syringe::UpdateWeapon(float deltaTime)
{
    constexpr float closeEnough = 2, remaining = 0.1f; // units; with so little remaining, the piston goes in at once
    WeaponGeneral::UpdateWeapon(deltaTime);
    if (!needsToInject)
        return;
    Transform* place = piston->GetTransform();
    needsToInject = std::abs(place->LocalPosition().x - pistonTargetPositionX) > closeEnough;
    const float way = pistonInitialPositionX - pistonTargetPositionX;
    place->SetLocalPosition({pistonTargetPositionX + way * remaining * deltaTime, place->LocalPosition().y, 0});
}
