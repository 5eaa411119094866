#include "engine/Camera.h"

#include "engine/Graphics.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/StepBlend.h"

REFLECT_FIELDS(Camera, halfHeight, isMain, viewport, background, clearsBackground, depth, layers)

void Camera::OnEnable() { Graphics::Add(this); }
void Camera::OnDisable() { Graphics::Remove(this); }
void Camera::OnDestroy() { StepBlend::Remove(this); }

Camera* Camera::Main()
{
    const std::vector<Camera*>& cameras = Graphics::Cameras();
    for (Camera* camera : cameras)
        if (camera->isMain)
            return camera;
    return cameras.empty() ? nullptr : cameras.front();
}

float Camera::PixelWidth() const { return viewport.width * static_cast<float>(Screen::Width()); }
float Camera::PixelHeight() const { return viewport.height * static_cast<float>(Screen::Height()); }

// Ignores scaling, so that the camera may be the child of a scaled object.
Matrix Camera::ToScreen(float shownHalfHeight) const
{
    const Matrix& world = GetTransform()->World();
    const float pixelsPerUnit = PixelHeight() / (2 * shownHalfHeight);
    const Vector2 up = world.up.XY().Normalized() * pixelsPerUnit;
    const Vector2 centre{viewport.Centre().x * static_cast<float>(Screen::Width()),
                         viewport.Centre().y * static_cast<float>(Screen::Height())};

    Matrix toScreen;
    toScreen.right = {up.y, up.x};
    toScreen.up = {-up.x, up.y};
    toScreen.origin = centre - toScreen.Point(world.origin.XY());
    return toScreen;
}

Rect Camera::View(const Matrix& toScreen) const
{
    const Matrix toWorld = toScreen.Inverse();
    const float left = viewport.x * static_cast<float>(Screen::Width());
    const float bottom = viewport.y * static_cast<float>(Screen::Height());
    const float right = left + PixelWidth(), top = bottom + PixelHeight();

    Vector2 min = toWorld.Point(Vector2{left, bottom}), max = min;
    for (const Vector2 corner : {Vector2{right, bottom}, Vector2{left, top}, Vector2{right, top}})
    {
        const Vector2 point = toWorld.Point(corner);
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

Vector3 Camera::ScreenToWorld(Vector2 screen) const { return ToScreen(halfHeight).Inverse().Point(screen); }
Vector2 Camera::WorldToScreen(Vector3 world) const { return ToScreen(halfHeight).Point(world.XY()); }

Vector2 Camera::WorldToViewport(Vector3 world) const
{
    const Vector2 screen = WorldToScreen(world);
    return {(screen.x / static_cast<float>(Screen::Width()) - viewport.x) / viewport.width,
            (screen.y / static_cast<float>(Screen::Height()) - viewport.y) / viewport.height};
}

Rect Camera::WorldView() const { return View(ToScreen(halfHeight)); }

Rect Camera::DrawnView() const
{
    Matrix toScreen = ToScreen(StepBlend::DrawnHalfHeight(*this));
    const Vector2 moved = StepBlend::DrawnPosition(*GetTransform()).XY() - GetTransform()->Position().XY();
    toScreen.origin = toScreen.origin - toScreen.Direction(moved);
    return View(toScreen);
}
