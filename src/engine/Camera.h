#pragma once

#include "engine/Component.h"
#include "engine/Layers.h"
#include "engine/Maths.h"

// Looks along the z axis. Cameras draw in the order of `depth`.
class Camera : public Component
{
public:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;

    static Camera* Main(); // the first camera with isMain, or else the first camera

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

    // Screen points are window pixels from the bottom left. ScreenToWorld() returns a point with z = 0.
    Vector3 ScreenToWorld(Vector2 screen) const;
    Vector2 WorldToScreen(Vector3 world) const;
    Vector2 WorldToViewport(Vector3 world) const; // 0 to 1 within the view
    Rect WorldView() const;                       // what it sees now
    Rect DrawnView() const;                       // the same, smoothed for drawing; see StepBlend
    // Call it after setting halfHeight, to show the change at once.
    void SkipBlend() { previousHalfHeight = halfHeight; }

private:
    friend class Graphics;
    Matrix ToScreen(float shownHalfHeight) const;
    Rect View(const Matrix& toScreen) const;

    friend class StepBlend;
    float previousHalfHeight = 0;
    REFLECT_IN_SOURCE(Camera)
};
