#pragma once

#include "engine/Component.h"
#include "ui/ScreenAnchor.h"

#include <vector>

class FlatSlicedSprite;
class FlatUIMask;

// Gives a popup's panel another shape in an upright view, and its parts other places, so that its text stays readable.
class UprightPanel : public Component
{
public:
    struct Part
    {
        Ref<SceneObject> holder;
        ScreenPlace place; // on the screen, like the panel's own place

        REFLECT(Part, holder, place)
    };

    void OnEnable() override;
    void SetPlace(const SceneObject* part, const ScreenPlace& newPlace);
    void SetTallHeight(float height); // units; parts near the upper or lower edge move with it

    // Template values
    ScreenPlace place;
    Ref<FlatSlicedSprite> frame;
    Vector2 frameReach;     // pixels by which the frame is larger than the panel
    Ref<FlatUIMask> inside; // clips the rays in the panel's background
    float inset = 0;        // pixels from the panel's edge to the mask's
    std::vector<Part> parts;

private:
    void Arrange();

    REFLECT(UprightPanel, place, frame, frameReach, inside, inset, parts)
};
