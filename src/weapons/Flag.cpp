#include "weapons/Flag.h"

#include "engine/ComponentNames.h"

#include <cmath>

static const NamedComponent<Flag> ADDED;

void Flag::CompleteTemplate()
{
    const std::string picture = "weapon/" + std::to_string(static_cast<int32_t>(weaponType));
    ShowPicture(picture + "-pole");
    flagMesh = AddPicture("Cloth", picture + "-cloth");
    flagMesh->sortingOrder = 0; // behind the pole
}

void Flag::OnCreate()
{
    WeaponGeneral::OnCreate();
    flagMesh->isVisible = false;
}

void Flag::SetIsWeaponVisible(bool value)
{
    WeaponGeneral::SetIsWeaponVisible(value);
    flagMesh->isVisible = IsWeaponVisible();
}

void Flag::UpdateWeapon(float deltaTime)
{
    constexpr float calm = 360, inFlight = 1500, depth = 0.14f; // degrees/s; depth: share of the cloth's height
    WeaponGeneral::UpdateWeapon(deltaTime);
    flutter = std::fmod(flutter + (isFlying ? inFlight : calm) * deltaTime, 360.0f);
    flagMesh->GetTransform()->SetLocalScale({1, 1 - depth * (1 + std::sin(flutter / degreesPerRadian)) / 2, 1});
}
