#include "duel/LocationMovingObject.h"

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Skeleton.h"

void LocationMovingObject::Init(float layerWidth)
{
    isMoving = true;
    ChooseVelocity();
    // The location's middle in local coordinates.
    const float middle = GetTransform()->LocalPosition().x - GetTransform()->Position().x;
    leftPosition = middle - layerWidth / 2;
    rightPosition = middle + layerWidth / 2;
    objectAnimation = Owner()->Get<SkeletonAnimation>();
}

void LocationMovingObject::ChooseVelocity()
{
    velocity = {Random::Looks.Range(minVelocity.x, maxVelocity.x), Random::Looks.Range(minVelocity.y, maxVelocity.y),
                Random::Looks.Range(minVelocity.z, maxVelocity.z)};
}

void LocationMovingObject::UpdateObject(float deltaTime)
{
    if (!isMoving)
        return;

    // Local position, since the layer itself moves with the camera.
    Vector3 position = GetTransform()->LocalPosition() + velocity * deltaTime;
    const bool isPastRight = velocity.x > 0 && position.x > rightPosition;
    const bool isPastLeft = velocity.x < 0 && position.x < leftPosition;
    if (isPastRight || isPastLeft)
    {
        position.x = isPastRight ? leftPosition : rightPosition;
        ChooseVelocity();
    }
    GetTransform()->SetLocalPosition(position);

    if (objectAnimation)
        objectAnimation->Advance(deltaTime);
}
