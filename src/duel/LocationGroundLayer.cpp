#include "duel/LocationGroundLayer.h"

#include "engine/SceneObject.h"
#include "engine/Sprite.h"

void LocationGroundLayer::Init(float locationWidth, float locationHeight)
{
    LocationLayer::Init(locationWidth, locationHeight);

    Transform* strip = ground->GetTransform();
    const Vector3 position = strip->LocalPosition();
    ground->size = {locationWidth, ground->LocalBounds().Size().y};
    strip->SetLocalPosition({-locationWidth / 2, position.y, position.z});
}
