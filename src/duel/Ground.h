#pragma once

#include "core/ICollidable.h"
#include "engine/Renderer.h"

ENUM(FloorPartType, None = 0, Straight = 1, SkewRight = 2, SkewLeft = 3, SkewRightSmall = 4, SkewLeftSmall = 5)

// A piece of the floor, which computes how high its surface is. Hits neither move nor damage it.
// The object's position is the piece's bottom centre.
class Ground : public Component, public ICollidable
{
public:
    static constexpr float overlap = 2; // units by which neighbouring pieces overlap

    // Makes a template with the picture, and with colliders along the surface.
    static Ground* MakeTemplate(FloorPartType type, Vector2 size, std::string_view atlas, std::string_view region);

    // Draws an object behind the ground, for example one that sinks into it.
    static void PutBehind(Renderer& renderer);

    FloorPartType Type() const { return type; }
    Vector3 GroundPosition(float x); // the surface at x, also beyond the piece's ends
    const std::vector<Vector3>& FloorHeights();
    Vector3 GetHightChangePosition();
    float Width() const;  // including the object's scale
    float Height() const; // from the bottom to the highest point of the surface

    bool IsWallPart() const { return isWallPart; }
    void SetIsWallPart(bool value) { isWallPart = value; }

    bool OnCollision(CollisionInfo&) override { return true; }
    void ApplyDamage(CollisionInfo&) override {}
    void ApplyForce(float, ForceMode, CollisionInfo&) override {}
    bool IsAffectedInRadius(Vector3, float) override { return false; }
    std::vector<Collider*> AffectedObjects(Vector3, float) override { return {}; }

private:
    struct Surface;
    static const Surface& SurfaceOf(FloorPartType type);
    void AddColliders();

    FloorPartType type{};
    Vector2 size; // units
    std::vector<Vector3> floorHeights; // computed on first use, since pieces never move
    bool isWallPart = false;

    REFLECT(Ground, type, size)
};
