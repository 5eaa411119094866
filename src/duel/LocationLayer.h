#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class LocationMovingObject;

// What the camera shows in this frame. Scenery that followed the stepped camera would jitter.
struct ShownView
{
    Rect area;       // of the world
    float scale = 1; // zoom-out factor
};

// Scenery at one distance: a part that is repeated across the location.
class LocationLayer : public Component
{
public:
    virtual void Init(float locationWidth, float locationHeight);
    virtual void UpdateLayer(float deltaTime); // after each frame
    virtual float LayerWidth(SceneObject* part);

    // The farther away a layer, the more it goes along with the camera, and the less it shrinks when the view widens.
    virtual void FollowView(const ShownView& view);

    float ParallaxMultiplier() const { return paralaxMultiplier; }

    // Template values
    float paralaxMultiplier = 0; // 0: stands in the world, 1: stands on the screen
    Ref<SceneObject> layerPrefab; // template of one part; may be empty

protected:
    std::vector<Ref<LocationMovingObject>> movingObjects;

    REFLECT(LocationLayer, paralaxMultiplier, layerPrefab)
};
