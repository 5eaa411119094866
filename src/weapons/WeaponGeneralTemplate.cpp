#include "engine/Files.h"
#include "engine/Scene.h"
#include "engine/Table.h"
#include "weapons/Emission.h"
#include "weapons/WeaponBowlDownCollider.h"
#include "weapons/WeaponDamage.h"
#include "weapons/WeaponDriveIntoCollider.h"
#include "weapons/WeaponGeneral.h"

#include <map>

// Weapons as their table and their pictures' outlines describe them.

// A row of the weapons table: what its colliders do, and all fields of its weapon.
struct WeaponRow
{
    Ref<WeaponGeneral> weapon;
    float mass = 10;
    float damage = 0, collisionForce = 0;            // by the head, at full speed
    float minSpeedRatio = 0, penetrationDepth = 0;   // with a depth, the head sticks
    std::string hitEffect; // of the effects table; none: the usual one

    REFLECT(WeaponRow, mass, damage, collisionForce, minSpeedRatio, penetrationDepth, hitEffect)
    friend ReflectedPart ReflectedPartOf(WeaponRow* row, AskedBy<WeaponRow>) { return Reflected(*row->weapon); }
};

// Baked from the picture: where the hand holds it, and what it can strike with.
struct WeaponOutline
{
    Vector2 grip;
    std::vector<Vector2> head, handle;
    float radius = 0; // above 0: a ball, without head and handle

    REFLECT(WeaponOutline, grip, head, handle, radius)
};

static SceneObject* AddPart(SceneObject* weapon, std::string_view name, const std::vector<Vector2>& outline)
{
    SceneObject* part = SceneObject::CreateTemplate(name, weapon);
    part->SetLayer(Layer::Weapon);
    if (!outline.empty())
        part->Add<ConvexCollider>()->SetPoints(outline);
    return part;
}

static void MakeItStrike(SceneObject* part, const WeaponRow& row, float share)
{
    part->Add<WeaponDamage>()->SetDamage(row.damage * share);
    part->Add<WeaponBowlDownCollider>()->SetCollisionForce(row.collisionForce * share);
}

static void MakeItStick(SceneObject* part, const WeaponRow& row)
{
    if (row.penetrationDepth > 0)
        part->Add<WeaponDriveIntoCollider>()->SetPenetration(row.minSpeedRatio, row.penetrationDepth);
}

static void AddParts(SceneObject* weapon, const WeaponRow& row, const WeaponOutline& outline)
{
    constexpr float handleShare = 0.7f; // of the head's damage and push

    SceneObject* head = AddPart(weapon, "Head", outline.head);
    if (outline.radius > 0)
        head->Add<SphereCollider>()->SetSphere({}, outline.radius);
    MakeItStrike(head, row, 1);
    MakeItStick(head, row);

    if (outline.handle.empty())
        return;
    SceneObject* handle = AddPart(weapon, "Handle", outline.handle);
    MakeItStrike(handle, row, handleShare);
    if (!row.weapon->IsPhysical()) // nothing else would end a computed flight
        MakeItStick(handle, row);
}

static void AddBody(SceneObject* weapon, float mass)
{
    auto* body = weapon->Add<RigidBody>();
    body->SetMass(mass);
    body->SetKinematic(true); // until it is thrown
}

static void AddPicture(SceneObject* weapon, const std::string& number)
{
    auto* picture = SceneObject::CreateTemplate("Picture", weapon)->Add<Sprite>();
    picture->SetPicture("weapons/" + number, "weapon/" + number);
    picture->sortingLayer = SortingLayer::Character; // in the hand, before the body and behind the near arm
    picture->sortingOrder = 1;
}

// The table is small and read at once; a weapon's files wait until somebody fights with it.
static WeaponRow* FindRow(WeaponType type)
{
    static std::vector<std::unique_ptr<WeaponRow>> rows;
    if (rows.empty() || !rows.front()->weapon) // not read yet, or the templates have gone with the last game
    {
        rows.clear();
        for (const TableRow& tableRow : Table<TableRow>::Get("weapons.json"))
        {
            rows.push_back(std::make_unique<WeaponRow>());
            rows.back()->weapon = SceneObject::CreateTemplate("Weapon")->Add<WeaponGeneral>();
            tableRow.SetFields(Reflected(*rows.back()));
        }
    }
    for (const auto& row : rows)
        if (row->weapon->WeaponType() == type)
            return row.get();
    return nullptr;
}

SceneObject* WeaponGeneral::MakeTemplate(::WeaponType type)
{
    const WeaponRow* row = FindRow(type);
    if (!row)
        return nullptr;
    WeaponGeneral* weapon = row->weapon;
    SceneObject* object = weapon->Owner();
    if (weapon->type == LevelObjectType::Weapon)
        return object; // made before

    weapon->type = LevelObjectType::Weapon;
    object->SetName(EnumName(type));
    object->SetLayer(Layer::Weapon);
    auto* emission = object->Add<Emission>();
    if (!row->hitEffect.empty())
        emission->SetHitEffect(row->hitEffect);

    const std::string number = std::to_string(static_cast<int32_t>(type)), file = "weapons/" + number + ".weapon.json";
    WeaponOutline outline;
    if (const auto json = Files::ReadAsset(file))
        TableReader::ReadText(*json, Reflected(outline), file);
    weapon->anchorPointInPixels = -outline.grip;
    AddBody(object, row->mass);
    AddPicture(object, number);
    AddParts(object, *row, outline);
    return object;
}
