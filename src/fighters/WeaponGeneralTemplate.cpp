#include "core/CustomDebug.h"
#include "engine/Scene.h"
#include "engine/Table.h"
#include "fighters/Emission.h"
#include "fighters/WeaponBowlDownCollider.h"
#include "fighters/WeaponDamage.h"
#include "fighters/WeaponDriveIntoCollider.h"
#include "fighters/WeaponGeneral.h"

#include <map>

// Weapons as the tables describe them.

struct WeaponPartRow
{
    WeaponType weaponType{};
    Vector2 centre, size;
    float radius = 0; // above 0: a ball
    float damage = 0, collisionForce = 0, minSpeedRatio = 0, penetrationDepth = 0;

    REFLECT(WeaponPartRow, weaponType, centre, size, radius, damage, collisionForce, minSpeedRatio, penetrationDepth)
};

static void AddPart(SceneObject* weapon, const WeaponPartRow& row)
{
    SceneObject* part = SceneObject::CreateTemplate("Part", weapon);
    part->SetLayer(Layer::Weapon);
    if (row.radius > 0)
        part->Add<SphereCollider>()->SetSphere(row.centre, row.radius);
    else
        part->Add<BoxCollider>()->SetBox(row.centre, {row.size.x, row.size.y, 1});

    part->Add<WeaponDamage>()->SetDamage(row.damage);
    part->Add<WeaponBowlDownCollider>()->SetCollisionForce(row.collisionForce);
    if (row.penetrationDepth > 0)
        part->Add<WeaponDriveIntoCollider>()->SetPenetration(row.minSpeedRatio, row.penetrationDepth);
}

static void FinishWeapon(WeaponGeneral* weapon, const std::vector<WeaponPartRow>& parts)
{
    constexpr float mass = 10;
    SceneObject* object = weapon->Owner();
    object->SetName(EnumName(weapon->WeaponType()));
    object->SetLayer(Layer::Weapon);
    object->Add<Emission>();
    auto* body = object->Add<RigidBody>();
    body->SetMass(mass);
    body->SetKinematic(true); // until it is thrown

    const std::string number = std::to_string(static_cast<int32_t>(weapon->WeaponType()));
    auto* picture = SceneObject::CreateTemplate("Picture", object)->Add<Sprite>();
    picture->SetPicture("weapons/" + number, "weapon/" + number);
    picture->sortingLayer = SortingLayer::Character; // in the hand, before the body and behind the near arm
    picture->sortingOrder = 1;
    for (const WeaponPartRow& row : parts)
        if (row.weaponType == weapon->WeaponType())
            AddPart(object, row);
}

SceneObject* WeaponGeneral::MakeTemplate(::WeaponType type)
{
    static std::map<::WeaponType, Ref<WeaponGeneral>> templates; // one row each, all made together
    const bool isGone = !templates.empty() && !templates.begin()->second;
    if (templates.empty() || isGone)
    {
        templates.clear();
        std::vector<WeaponGeneral*> made;
        TableReader::Read("weapons.json", [&made] {
            made.push_back(SceneObject::CreateTemplate("Weapon")->Add<WeaponGeneral>());
            return Reflected(*made.back());
        });
        const auto parts = ReadTable<WeaponPartRow>("weapon_parts.json");
        for (WeaponGeneral* weapon : made)
        {
            weapon->type = LevelObjectType::Weapon;
            FinishWeapon(weapon, parts);
            templates[weapon->WeaponType()] = weapon;
        }
    }
    const auto found = templates.find(type);
    return found != templates.end() && found->second ? found->second->Owner() : nullptr;
}
