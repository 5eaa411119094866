#pragma once

#include "core/AssetLink.h"
#include "fatalities/SceneProp.h"

// A moon that moves along the ground with a passenger on top.
class Moon : public SceneProp
{
public:
    void ReadRow(TableRow& row) override;
    void OnCreate() override;
    void UpdateMoon(float deltaTime, float velocityPercent); // velocityPercent 1 means full speed

    Transform* CosmonautGameObject() const { return cosmonautGameObject; }
    Vector3 Velocity() const { return velocity; } // units/s
    void SetVelocity(Vector3 value) { velocity = value; }
    float CornerPositionX() const; // of its leading edge
    void DestroyTrailEffect();

private:
    float GroundUnder(float x) const; // y of the moon's lowest point when it rests on the ground at x
    // Template values
    Vector2 seat; // units from the moon's middle
    Ref<Transform> cosmonautGameObject; // at the seat
    AssetLink trailPrefab, idlePrefab;
    // UpdateMoon() keeps y between ground - minPositionY and ground + maxPositionY.
    float minPositionY = 0, maxPositionY = 0;

    Ref<SceneObject> trail, idle;
    Vector3 velocity;

    REFLECT(Moon, seat, cosmonautGameObject, trailPrefab, idlePrefab, minPositionY, maxPositionY)
};
