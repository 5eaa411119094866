#pragma once

#include "engine/Component.h"
#include "engine/Layers.h"
#include "engine/Maths.h"

// Looks along z at the picture's plane. Cameras draw in the order of `depth`.
class Camera : public Component
{
public:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    static Camera* Main(); // the first that says so, or the first

    float halfHeight = 368; // units from the middle of the view to its upper edge
    bool isMain = false;
    Rect viewport{0, 0, 1, 1}; // share of the window
    Color background = Color::Black();
    bool clearsBackground = true;
    int32_t depth = 0;
    int32_t layers = ~static_cast<int32_t>(Layer::MaskOf(Layer::UI)); // mask of what it shows

    float PixelWidth() const;
    float PixelHeight() const;
    float AspectRatio() const { return PixelWidth() / PixelHeight(); }

    // Screen points are window pixels from the bottom left; world points found from them lie in the plane z = 0.
    Vector3 ScreenToWorld(Vector2 screen) const;
    Vector2 WorldToScreen(Vector3 world) const;
    Vector2 WorldToViewport(Vector3 world) const; // 0 to 1 within the view
    Rect WorldView() const;                       // what it sees now
    Rect DrawnView() const;                       // what this frame shows, between two steps
    void SkipBlend() { previousHalfHeight = halfHeight; } // after a zoom that was made in a frame, not in a step

private:
    friend class Graphics;
    Matrix ToScreen(float shownHalfHeight) const;
    Rect View(const Matrix& toScreen) const;

    friend class StepBlend;
    float previousHalfHeight = 0;
    REFLECT_IN_SOURCE(Camera)
};
