#include "weapons/AcidPool.h"

#include "duel/Ground.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"

#include <cmath>

SceneObject* AcidPool::MakeTemplate()
{
    SceneObject* object = SceneObject::CreateTemplate("AcidPool");
    auto* pool = object->Add<AcidPool>();

    auto* puddle = object->Add<ParticleSystem>();
    puddle->atlasName = "pieces";
    puddle->regionNames = {"piece/acid-pool"};
    puddle->SetPictures(Atlas::Load(puddle->atlasName)); // before the match: nothing is read while it runs
    puddle->isLooped = true;
    puddle->duration = 0.6f;
    puddle->bursts = {{0, 1}};
    puddle->lifetime = {0.7f, 0.7f};
    puddle->size = {0.6f, 0.6f};
    puddle->sortingLayer = SortingLayer::UnderCharacter;
    puddle->isInWorld = false;

    auto* bubbles = SceneObject::CreateTemplate("Bubbles", object)->Add<ParticleSystem>();
    bubbles->atlasName = "effects";
    bubbles->regionNames = {"effect/bead"};
    bubbles->isLooped = true;
    bubbles->rate = 7;
    bubbles->shape = ParticleShape::Box;
    bubbles->shapeSize = {46, 3};
    bubbles->lifetime = {0.4f, 0.8f};
    bubbles->size = {0.2f, 0.5f};
    bubbles->speed = {15, 50};
    bubbles->sizeOverLife = Curve({{0, 0.2f}, {0.8f, 1.2f}, {1, 0}});
    bubbles->colors = {Color::FromHex(0x9be03a), Color::FromHex(0xd6f58a)};
    bubbles->sortingLayer = SortingLayer::UnderCharacter;
    bubbles->sortingOrder = 1;

    pool->rootSystem = puddle;
    pool->rotateSystems = {puddle};
    return object;
}

// Degrees of the surface to one side of a point.
static float SlopeBeside(Ground& piece, float x, float side)
{
    constexpr float way = 10; // units
    const Vector3 from = piece.GroundPosition(x), to = piece.GroundPosition(x + side * way);
    return std::atan((to.y - from.y) / (to.x - from.x)) * degreesPerRadian;
}

Vector3 AcidPool::PositionOnFloor(const Collider* ground, Vector3 position)
{
    constexpr float reach = 70; // units from the bend
    auto* piece = ground->Owner()->GetInParents<Ground>();
    const Vector3 bend = piece->GetHightChangePosition();
    const bool isSkewed = piece->Type() != FloorPartType::None && piece->Type() != FloorPartType::Straight;
    if (!isSkewed || (bend.XY() - position.XY()).Length() > reach)
        return piece->GroundPosition(position.x);

    const float side = position.x > bend.x ? 1.0f : -1.0f;
    const Vector2 along = Vector2(side * reach, 0).Rotated(SlopeBeside(*piece, bend.x, side));
    return bend + Vector3(along.x, along.y);
}

Quaternion AcidPool::SlopeOfFloor(const Collider* ground, Vector3 position)
{
    return Quaternion::AboutZ(SlopeBeside(*ground->Owner()->GetInParents<Ground>(), position.x, 1));
}

void AcidPool::RotateToAngle(Quaternion rotation)
{
    for (ParticleSystem* particles : rotateSystems)
    {
        const float degrees = rotation.ToEuler().z;
        particles->rotation = {degrees, degrees};
        particles->Clear();
        particles->Play();
    }
    GetTransform()->SetRotation(rotation);
}

void AcidPool::OnFrame()
{
    if (lifeTime < 0)
        return;
    time += Clock::DeltaTime();
    if (time >= lifeTime)
        rootSystem->Stop();
    if (!rootSystem->IsAlive())
        Owner()->Destroy();
}
