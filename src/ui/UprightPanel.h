#pragma once

#include "engine/Component.h"
#include "ui/ScreenAnchor.h"

#include <vector>

class FlatSlicedSprite;
class FlatUIMask;

// Gives a popup's panel another shape in an upright view, and its parts other places, where it would otherwise shrink
// until nobody can read it.
class UprightPanel : public Component
{
public:
    struct Part
    {
        Ref<SceneObject> holder;
        ScreenPlace place; // in the view, as the panel's own

        REFLECT(Part, holder, place)
    };

    void OnEnable() override;
    void SetPlace(const SceneObject* part, const ScreenPlace& newPlace);
    void SetTallHeight(float height); // units; what keeps to the upper or lower edge goes with it

    // Template values
    ScreenPlace place;
    Ref<FlatSlicedSprite> frame;
    Vector2 frameReach;     // pixels that the frame is larger than the panel
    Ref<FlatUIMask> inside; // what its background is seen in
    float inset = 0;        // pixels from the panel's edge to it
    std::vector<Part> parts;

private:
    void Arrange();

    REFLECT(UprightPanel, place, frame, frameReach, inside, inset, parts)
};
