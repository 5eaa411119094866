#include "duel/LocationSkyLayer.h"

#include "engine/Random.h"
#include "engine/Template.h"

constexpr float cloudsParallax = 0.9f; // they are a little nearer than the rest of the sky

void LocationSkyLayer::Init(float locationWidth, float locationHeight)
{
    LocationLayer::Init(locationWidth, locationHeight);
    skyHeight = locationHeight;
    if (!cloudsParent || cloudsPrefabs.empty())
        return;

    leftCloudsPosition = -locationWidth / 2;
    rightCloudsPosition = locationWidth / 2;
    AddClouds(minRelativeCloudsHeight * locationHeight, maxRelativeCloudsHeight * locationHeight);
    // More clouds below these, for upright views, which show sky there too.
    constexpr float lowest = -0.4f, highest = 0.5f; // shares of the location's height
    AddClouds(lowest * locationHeight, highest * locationHeight);
}

void LocationSkyLayer::AddClouds(float minHeight, float maxHeight)
{
    for (float x = leftCloudsPosition; x <= rightCloudsPosition;
         x += Random::Looks.Range(minPositionOffset, maxPositionOffset))
    {
        const float height = Random::Looks.Range(minHeight, maxHeight);
        SceneObject* cloud = Instantiate(Random::Looks.Pick(cloudsPrefabs), cloudsParent);
        cloud->SetLocalPosition({x, height});
        clouds.push_back({cloud, Random::Looks.Range(minSpeedCloud, maxSpeedCloud)});
    }
}

void LocationSkyLayer::UpdateLayer(float deltaTime)
{
    // Local positions, since the clouds' parent moves with the camera.
    for (const auto& [cloud, speed] : clouds)
    {
        Vector3 position = cloud->LocalPosition();
        if (position.x < leftCloudsPosition)
            position.x = rightCloudsPosition;
        position.x -= speed * deltaTime;
        cloud->SetLocalPosition(position);
    }
}

void LocationSkyLayer::FollowView(const ShownView& view)
{
    const float narrowView = 2; // composedWidth is scaled to at most this many view widths
    const float scale = std::min(view.area.height / composedHeight, narrowView * view.area.width / composedWidth);
    const float ground = view.area.MaxY() - skyHeight * scale;
    const float cameraX = view.area.Centre().x;
    GetTransform()->SetPosition({cameraX, ground, GetTransform()->Position().z});
    GetTransform()->SetLocalScale({scale, scale, 1});

    if (sky) // stretched from the world's ground to the top of the view
    {
        sky->SetLocalPosition({0, -ground / scale});
        sky->SetLocalScale({view.area.width / scale, view.area.MaxY() / scale, 1});
    }
    if (light) // moved towards the middle if the view is narrow, so that it stays visible
    {
        const float narrowness = std::min(1.0f, view.area.width / scale / composedWidth);
        light->SetLocalPosition({lightX * narrowness, light->LocalPosition().y});
    }
    if (cloudsParent)
        cloudsParent->SetLocalPosition({cameraX * (cloudsParallax - 1) / scale, 0});
}
