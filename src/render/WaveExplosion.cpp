/*
 * Drives a shock wave drawn by a screen material. StartWaveExplosion sets the fixed parameters,
 * Advance counts the time, and PresentMaterial works out the centre and radius for the current
 * camera. When the time is up, StopWaveExplosion calls the callback and may destroy the component.
 */
#include "render/WaveExplosion.h"

#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"

WaveExplosion* WaveExplosion::CreateWaveExplosion(Camera* camera, const WaveExplosion* settings)
{
    if (!camera)
        return nullptr;
    auto* wave = camera->Owner()->Add<WaveExplosion>();
    wave->cameraWave = camera;
    if (settings)
        wave->CopyWaveExplosion(*settings);
    return wave;
}

// Copies the settings alone; camera, material and the state of a running wave stay as they are.
void WaveExplosion::CopyWaveExplosion(const WaveExplosion& settings)
{
    radiusWave = settings.radiusWave;
    timeWave = settings.timeWave;
    widthWave = settings.widthWave;
    convexWave = settings.convexWave;
    isIgnoreFrameUpdate = settings.isIgnoreFrameUpdate;
    isAutoDestroy = settings.isAutoDestroy;
}

void WaveExplosion::OnCreate()
{
    if (!materialExplosionWave)
        materialExplosionWave = std::make_shared<Material>(Shader::Find("Custom/WaveExplosion"));
}

void WaveExplosion::StartWaveExplosion(Vector2 center, Callback callback)
{
    // A call during a running wave is ignored, and its callback is never called.
    if (isActive || !cameraWave)
        return;
    isActive = true;
    currentTime = 0;
    currentCenter = center;
    currentCallback = std::move(callback);
    PlaceCenter();
    materialExplosionWave->Set("_Wavewidth", widthWave);
    materialExplosionWave->Set("_Waveconvex", convexWave);
    materialExplosionWave->Set("_Radius", 0.0f);
}

void WaveExplosion::StopWaveExplosion(Callback callback)
{
    // Cleared before the callback, so that it can start another wave. With isAutoDestroy the
    // component is destroyed after the callback, which therefore still gets a live object.
    isActive = false;
    currentTime = 0;
    callback(this);
    if (isAutoDestroy)
        Destroy();
}

void WaveExplosion::OnFrame()
{
    if (!isIgnoreFrameUpdate)
        Advance(Clock::DeltaTime());
}

// OnFrame and this function check the flag in opposite ways, so time is never counted twice.
void WaveExplosion::UpdateWaveExplosion(float deltaTime)
{
    if (isIgnoreFrameUpdate)
        Advance(deltaTime);
}

void WaveExplosion::Advance(float deltaTime)
{
    if (!isActive)
        return;
    // The wave ends one step after its time is reached. With timeWave 1 and steps of 0.4, the time
    // goes 0.4, 0.8, 1.2, and the fourth step stops it, which leaves a chance to show the full
    // radius.
    if (currentTime < timeWave)
        currentTime += deltaTime;
    else
        StopWaveExplosion(std::move(currentCallback));
}

// The centre stays at the same place in the world while the camera moves.
void WaveExplosion::PlaceCenter()
{
    const Vector2 center = cameraWave->WorldToViewport(currentCenter);
    materialExplosionWave->Set("_CenterX", center.x);
    materialExplosionWave->Set("_CenterY", center.y);
}

float WaveExplosion::ZoomFactor() const
{
    constexpr float plainWidth = 1136; // units along the screen's longer side at zoom factor 1
    const auto longerSide = static_cast<float>(std::max(Screen::Width(), Screen::Height()));
    // Pixels per world unit, scaled to the screen. With 640 pixels for a half height of 320 and a
    // longer side of 1136 this is 1; a half height of 160 gives 2.
    return cameraWave->PixelHeight() / (2 * cameraWave->halfHeight) * plainWidth / longerSide;
}

std::shared_ptr<Material> WaveExplosion::PresentMaterial()
{
    if (!isActive || !cameraWave)
        return nullptr;
    PlaceCenter();
    // Capped because currentTime can pass timeWave; a timeWave of 0 shows the full radius instead
    // of dividing by zero.
    const float share = timeWave > 0 ? std::min(currentTime / timeWave, 1.0f) : 1;
    materialExplosionWave->Set("_Radius", share * radiusWave * ZoomFactor());
    return materialExplosionWave;
}
