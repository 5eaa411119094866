#pragma once

#include "engine/Action.h"
#include "engine/ImageEffect.h"

class Camera;

// A shock wave that distorts its camera's picture.
class WaveExplosion : public ImageEffect
{
public:
    using Callback = Action<WaveExplosion*>;

    // Adds a wave to the camera's object, with the values of `settings` if given. Null without a camera.
    static WaveExplosion* CreateWaveExplosion(Camera* camera, const WaveExplosion* settings = nullptr);
    void CopyWaveExplosion(const WaveExplosion& settings);

    void StartWaveExplosion(Vector2 center, Callback callback = {}); // ignored while a wave runs
    void StopWaveExplosion(Callback callback = {});
    void UpdateWaveExplosion(float deltaTime); // for use with isIgnoreFrameUpdate
    bool IsActive() const { return isActive; }

    void OnCreate() override;
    void OnFrame() override;
    std::shared_ptr<Material> PresentMaterial() override;

    float TimeWave() const { return timeWave; }
    void SetTimeWave(float seconds) { timeWave = std::max(seconds, 0.0f); }
    float RadiusWave() const { return radiusWave; }
    void SetRadiusWave(float radius) { radiusWave = std::clamp(radius, 0.0f, 2.0f); }
    float WidthWave() const { return widthWave; }
    void SetWidthWave(float width) { widthWave = std::clamp(width, 0.0f, 2.0f); }
    float ConvexWave() const { return convexWave; }
    void SetConvexWave(float convex) { convexWave = std::clamp(convex, 0.0f, 1.0f); }
    Camera* CameraWave() const { return cameraWave; }
    void SetCameraWave(Camera* camera) { cameraWave = camera; }
    bool IsIgnoreFrameUpdate() const { return isIgnoreFrameUpdate; }
    void SetIsIgnoreFrameUpdate(bool value) { isIgnoreFrameUpdate = value; }
    bool IsAutoDestroy() const { return isAutoDestroy; }
    void SetIsAutoDestroy(bool value) { isAutoDestroy = value; }

private:
    void Advance(float deltaTime);
    void PlaceCenter();
    float ZoomFactor() const;

    // Template values. radiusWave (which grows with the zoom) and widthWave are shares of the picture's width.
    float timeWave = 0.5f; // seconds
    float radiusWave = 0.2f; // at the end of the wave
    float widthWave = 0.1f, convexWave = 0.1f;
    Ref<Camera> cameraWave;
    bool isIgnoreFrameUpdate = false; // true: only UpdateWaveExplosion advances the wave
    bool isAutoDestroy = false; // destroys this component when a wave has ended

    std::shared_ptr<Material> materialExplosionWave;
    float currentTime = 0;
    Vector2 currentCenter; // in the world
    Callback currentCallback;
    bool isActive = false;

    REFLECT(WaveExplosion, timeWave, radiusWave, widthWave, convexWave, cameraWave, isIgnoreFrameUpdate, isAutoDestroy)
};
