#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class LocationMovingObject;

// The part of the world that is drawn in this frame. Scenery placed by the camera's position instead would jitter.
struct ShownView
{
    Rect area;       // in world units
    float scale = 1; // zoom-out factor
};

// Scenery at one distance: a part that is repeated across the location.
class LocationLayer : public Component
{
public:
    virtual void Init(float locationWidth, float locationHeight);
    virtual void UpdateLayer(float deltaTime); // in each frame
    virtual float LayerWidth(SceneObject* part);

    // The farther away a layer is, the more it moves with the camera, and the less it shrinks when the view widens.
    virtual void FollowView(const ShownView& view);

    float ParallaxMultiplier() const { return paralaxMultiplier; }

    // Template values
    float paralaxMultiplier = 0; // 0: fixed in the world, 1: fixed on the screen
    Ref<SceneObject> layerPrefab; // template of one part; may be empty

protected:
    std::vector<Ref<LocationMovingObject>> movingObjects;

    REFLECT(LocationLayer, paralaxMultiplier, layerPrefab)
};
