#include "duel/LocationLayer.h"

#include "duel/LocationMovingObject.h"
#include "engine/Renderer.h"
#include "engine/Skeleton.h"
#include "engine/Template.h"

#include <limits>

void LocationLayer::Init(float locationWidth, float)
{
    if (!layerPrefab)
        return;

    int32_t count = 1;
    float partWidth = 0;
    for (int32_t i = 0; i < count; i++)
    {
        SceneObject* part = Instantiate(layerPrefab, GetTransform());
        part->SetName("Part_" + std::to_string(i));
        if (i == 0)
        {
            partWidth = LayerWidth(part);
            if (partWidth <= 0)
                return;
            count = static_cast<int32_t>(std::ceil(locationWidth / partWidth));
        }
        part->SetLocalPosition({partWidth * (static_cast<float>(1 - count) / 2 + static_cast<float>(i)), 0});
    }

    for (LocationMovingObject* object : Owner()->GetAllInChildren<LocationMovingObject>())
    {
        movingObjects.push_back(object);
        object->Init(partWidth * static_cast<float>(count));
    }
}

float LocationLayer::LayerWidth(SceneObject* part)
{
    for (SkeletonAnimation* animation : part->GetAllInChildren<SkeletonAnimation>())
    {
        animation->GetSkeleton().SetToSetupPose();
        animation->UpdateWorld(); // its bounds are measured below
    }

    float left = std::numeric_limits<float>::max(), right = std::numeric_limits<float>::lowest();
    for (const Renderer* renderer : part->GetAllInChildren<Renderer>())
    {
        const Bounds bounds = renderer->GetBounds();
        left = std::min(left, bounds.Min().x);
        right = std::max(right, bounds.Max().x);
    }
    return right - left;
}

void LocationLayer::FollowView(const ShownView& view)
{
    const float scale = Lerp(1.0f, view.scale, paralaxMultiplier);
    const Vector3 position = GetTransform()->Position();
    GetTransform()->SetPosition({view.area.Centre().x * paralaxMultiplier, position.y, position.z});
    GetTransform()->SetLocalScale({scale, scale, 1});
}

void LocationLayer::UpdateLayer(float deltaTime)
{
    for (const Ref<LocationMovingObject>& object : movingObjects)
        if (object)
            object->UpdateObject(deltaTime);
}
