#pragma once

#include "duel/LocationLayer.h"

// The sky, with clouds that drift to the left. Sun, moon, planet and stars keep their place and size on the screen.
class LocationSkyLayer : public LocationLayer
{
public:
    static constexpr float composedHeight = 736; // units: size of the view that the pictures are arranged for
    static constexpr float composedWidth = 1308;

    void Init(float locationWidth, float locationHeight) override;
    void UpdateLayer(float deltaTime) override; // moves only the clouds
    void FollowView(const ShownView& view) override;

    // Template values
    Ref<Transform> sky;   // one unit wide and high; its origin is the middle of its lower edge
    Ref<Transform> light; // sun, moon or planet
    float lightX = 0;     // from the middle of the view
    Ref<Transform> cloudsParent; // none: no clouds
    std::vector<Ref<SceneObject>> cloudsPrefabs;
    float minSpeedCloud = 4, maxSpeedCloud = 12; // units/s
    float minRelativeCloudsHeight = 0.35f, maxRelativeCloudsHeight = 1; // shares of the location's height
    float minPositionOffset = 50, maxPositionOffset = 200;              // between clouds

private:
    void AddClouds(float minHeight, float maxHeight); // across the location
    struct Cloud
    {
        Ref<Transform> transform;
        float speed;
    };
    std::vector<Cloud> clouds;
    float leftCloudsPosition = 0, rightCloudsPosition = 0;
    float skyHeight = composedHeight; // from the layer's origin to the top of the view

    REFLECT(LocationSkyLayer, sky, light, lightX, cloudsParent, cloudsPrefabs, minSpeedCloud, maxSpeedCloud,
            minRelativeCloudsHeight, maxRelativeCloudsHeight, minPositionOffset, maxPositionOffset)
};
