#include "duel/Location.h"

#include "duel/CameraController.h"
#include "duel/EnvironmentObject.h"
#include "duel/Floor.h"
#include "duel/LocationLayer.h"
#include "engine/Graphics.h"
#include "session/GameManager.h"
#include "sound/AudioManager.h"

constexpr float sceneryBeyondEnds = 2000; // units of scenery beyond each end of the floor

void Location::Init(const FloorSettings* floorSettings)
{
    for (LocationLayer* layer : Owner()->GetAllInChildren<LocationLayer>())
    {
        layers.push_back(layer);
        layer->Init(width + 2 * sceneryBeyondEnds, height);
    }
    for (EnvironmentObject* object : Owner()->GetAllInChildren<EnvironmentObject>())
        environmentObjects.push_back(object);

    if (floorSettings)
        GenerateFloor(*floorSettings);
    AudioManager::PlayAudioWithKey(locationSound);
}

void Location::OnEnable()
{
    ListenWhileEnabled(GameManager::OnGamePause, &Location::GameManager_OnGamePause);
    ListenWhileEnabled(Graphics::OnBeforeDrawing, &Location::Graphics_OnBeforeDrawing);
}

// The player may have switched sounds on during the pause.
void Location::GameManager_OnGamePause(bool isPaused)
{
    if (!isPaused)
        AudioManager::PlaySingleAudioWithKey(locationSound);
}

void Location::OnDestroy()
{
    if (AudioManager::InstanceIfExist())
        AudioManager::StopAudioWithKey(locationSound, 0);
}

void Location::GenerateFloor(const FloorSettings& floorSettings)
{
    Floor* builder = CachedFloor();
    if (!builder)
        return;
    const Vector3 position = ground->LocalPosition();
    ground->SetLocalPosition({-width / 2, position.y, position.z});
    builder->GenerateFloor(ground, floorSettings, width);
}

std::vector<Vector2> Location::GenerateFloorHeights(const FloorSettings& floorSettings)
{
    Floor* builder = CachedFloor();
    return builder ? builder->GenerateFloorHeights(floorSettings, width) : std::vector<Vector2>();
}

// Also runs in a pause, since the sky must fill the view even if the window is resized.
void Location::Graphics_OnBeforeDrawing()
{
    const CameraController* controller = CachedCameraController();
    if (!controller)
        return;
    const ShownView view{controller->CachedCamera()->DrawnView(), controller->DrawnScale()};
    for (const Ref<LocationLayer>& layer : layers)
        layer->FollowView(view);
}

void Location::UpdateLocation(float deltaTime)
{
    for (const Ref<LocationLayer>& layer : layers)
        layer->UpdateLayer(deltaTime);
    for (const Ref<EnvironmentObject>& object : environmentObjects)
        if (object)
            object->UpdateEnvironment(deltaTime);
}

CameraController* Location::CachedCameraController()
{
    if (!cameraController)
        if (const GameManager* gameManager = GameManager::InstanceIfExist())
            cameraController = gameManager->CameraController();
    return cameraController;
}

Floor* Location::CachedFloor()
{
    if (!floor)
        floor = Owner()->Get<Floor>();
    return floor;
}

Vector3 Location::GetCharacterPositionForRange(float startX, float endX)
{
    return CachedFloor() ? floor->GetCharacterPositionForRange(startX, endX) : Vector3{};
}

Vector3 Location::GetPositionOnFloor(float x) { return CachedFloor() ? floor->GroundPositionAtX(x) : Vector3{}; }

Vector3 Location::GetPlaceToStand(float x) { return CachedFloor() ? floor->PlaceToStand(x) : Vector3{}; }

std::vector<Vector3> Location::GetHighChangePositionsForRange(float startX, float endX)
{
    return CachedFloor() ? floor->GetHighChangePositionsForRange(startX, endX) : std::vector<Vector3>();
}

std::vector<float> Location::GetFloorHeightsForRange(float startX, float endX)
{
    return CachedFloor() ? floor->GetFloorHeightsForRange(startX, endX) : std::vector<float>();
}
