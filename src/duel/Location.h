#pragma once

#include "duel/FloorSettings.h"
#include "engine/Component.h"
#include "engine/Maths.h"

class CameraController;
class EnvironmentObject;
class Floor;
class LocationLayer;

ENUM(LocationType, None = 0, Desert = 2, Brooklyn = 3, Cemetry = 4, City = 5, Space = 6)

// The scenery of one match: layers that move with the camera, ambient objects and sound, and the floor.
class Location : public Component
{
public:
    static SceneObject* MakeTemplate(LocationType type); // to destroy the template, destroy its parent

    void Init(const FloorSettings* floorSettings); // none: the floor is not built
    virtual void GenerateFloor(const FloorSettings& floorSettings);
    // Computes the floor's profile (see Floor) without building the floor.
    std::vector<Vector2> GenerateFloorHeights(const FloorSettings& floorSettings);
    void UpdateLocation(float deltaTime); // in each frame; moves the scenery's animated parts
    void OnEnable() override;
    void OnDestroy() override;

    LocationType Type() const { return type; }
    Transform* ObjectsTransform() const { return objectsTransform; }
    float Width() const { return width; }
    float Height() const { return height; }
    CameraController* CachedCameraController();

    // Without a floor, these return zero or an empty list.
    Vector3 GetCharacterPositionForRange(float startX, float endX);
    Vector3 GetPositionOnFloor(float x);
    Vector3 GetPlaceToStand(float x);
    std::vector<Vector3> GetHighChangePositionsForRange(float startX, float endX);
    std::vector<float> GetFloorHeightsForRange(float startX, float endX);

private:
    void GameManager_OnGamePause(bool isPaused);
    void Graphics_OnBeforeDrawing();
    Floor* CachedFloor();

    LocationType type{};
    std::string locationSound;
    Ref<Transform> objectsTransform, ground;
    float width = 10000, height = 630; // units: width of the floor, height of the sky

    std::vector<Ref<LocationLayer>> layers;
    std::vector<Ref<EnvironmentObject>> environmentObjects;
    Ref<Floor> floor;
    Ref<CameraController> cameraController;

    REFLECT(Location, type, locationSound, objectsTransform, ground, width, height)
};
