#pragma once

#include "engine/Action.h"
#include "engine/Camera.h"
#include "engine/Curve.h"
#include "engine/Event.h"
#include "engine/Routine.h"

#include <optional>

class ITweener;
class SoundObject;
class TweenColor;
class TweenPosition;
enum class GUILayouterRotationType : int32_t;

struct LevelCameraSettings
{
    float size = 1;       // zoom-out factor of the normal match view
    bool isMoving = true; // follows weapons and travels between fighters
    float minScale = 1, maxScale = 1.6f; // zoom-out range while following a weapon
    float minY = 0, maxY = 0, minX = 0, maxX = 0; // where the camera may be, units
    Vector2 characterOffset; // from a fighter's body to the camera's point for it

    REFLECT_IN_SOURCE(LevelCameraSettings)
};

struct CameraShake
{
    float duration = 0.5f;
    float amplitude = 5;
    bool isRestoring = false; // goes back to where the shake began
    bool isHorizontalOnly = false, isVerticalOnly = false;
    float oneSideDuration = 0.1f;
};

// The match camera: follows a target, zooms out with the speed of the followed weapon, travels to points, shakes, stays
// within the level's limits, and darkens the view while a fighter waits for its last blow. All moves happen in the
// fixed step, called by the game manager.
class CameraController : public Component
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

    void UpdateCameraController(float deltaTime);

    Vector2 Position() const;
    void SetPosition(Vector2 position);
    Vector3 ConstrainedPosition(float x, float y) const;
    Camera* CachedCamera() const;
    const LevelCameraSettings& LevelSettings() const { return levelSettings; }
    void SetLevelSettings(const LevelCameraSettings& settings) { levelSettings = settings; }

    // Zoom-out factors: 2 shows twice the width and height of 1.
    float Scale() const { return scale; }
    void SetScale(float value);
    float TargetScale() const { return targetScale; }
    void SetTargetScale(float value) { targetScale = value; }
    void SetScaleImmediately(float size);
    void SetBeginScale() { SetScaleImmediately(levelSettings.minScale); }
    // Around a point that stays where it is in the picture, or around the middle
    void SetScaleWithDuration(float newTargetScale, float duration, std::optional<Vector2> around = {});
    void UpdateScaleWithWeaponSpeed(float speed);
    float HalfHeightAt(float someScale) const; // units that would show above the middle
    float HalfWidthAt(float someScale) const; // and beside it
    float TargetResolutionX() const { return targetResolutionX; }
    float TargetResolutionY() const { return targetResolutionY; }
    float DrawnScale() const; // of this frame, between two steps

    Transform* Target() const { return target; }
    bool IsFollowing() const { return isFollowingTarget; } // also if the target is gone
    void SetTarget(Transform* newTarget, Vector2 startVelocity, Vector2 offset, float newBlendDuration,
                   bool isNeedSmooth);
    void SetTargetOffset(Vector2 offset) { targetOffset = offset; }
    void TweenMoveToPosition(Vector2 point, float duration, Action<> whenArrived = nullptr, const Curve& curve = {});
    void SetDestination(Vector2 point); // of the travel that is under way; otherwise the camera is there at once
    void MoveView(Vector2 way); // whether the camera stands, travels or follows somebody
    Curve EaseTo(Vector2 point, float duration) const; // from the speed at which the camera already follows somebody
    void OnUpdatePosition(); // the tween has arrived
    bool IsTravelling() const;
    void StopTweenMove();

    void ApplyShakeWithDuration(const CameraShake& shake);
    void StopShake() { shakeDuration = -1; } // where it is
    bool IsShaking() const { return shakeTime <= shakeDuration; }

    void StartBlur();
    void RemoveBlur();
    void RemoveBlurImmediately();

    // Fades a sound that plays, also in a paused match.
    Routine ChangeVolume(Ref<SoundObject> sound, float startVolume, float endVolume, float duration);
    SoundObject* CachedMainTheme(); // none while it doesn't play

private:
    void RecalculateSize();
    void FollowTarget(float deltaTime);
    Vector2 TargetPoint();
    void UpdateShake(float deltaTime);
    void UpdateScale(float deltaTime);
    void Screen_OnResized();
    void GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType) { Screen_OnResized(); }
    TweenPosition* PositionTween() const;
    void Tween_OnFinished(ITweener*) { OnUpdatePosition(); }
    TweenColor* BlurTween();
    void FitBlur();
    void TweenBlur(float alpha, float duration, const Curve& curve);

    // Template values
    float scaleMinSpeed = 800, scaleMaxSpeed = 2000; // units/s
    float blurMaxAlpha = 0.5f, blurAppearDuration = 1, blurDisappearDuration = 1;
    Curve blurAppearCurve, blurDisappearCurve;

    LevelCameraSettings levelSettings;

    float scale = 1, targetScale = 1, prevScale = 1, deltaScale = 0;
    float currentScaleTime = 0, targetScaleTime = 0;
    bool isScaleAnimated = false;
    std::optional<Vector2> scaledAround; // unless the camera moves by itself

    Ref<Transform> target;
    Vector3 targetCentre; // of its mass, in its own space
    bool isFollowingTarget = false, isSmoothEnabled = false;
    Vector2 cameraStartPosition, currentCameraVelocity, targetOffset;
    Vector2 momentum; // of the target before, in a step; fades
    float followTime = 0; // seconds since the target was set
    float blendTime = 0, blendDuration = 1;
    Vector2 followVelocity; // units/s, in the last step
    Action<> positionUpdatedAction;

    float shakeDuration = 0, shakeTime = 0, shakeAmplitude = 0;
    bool isRestoringAfterShake = false, isHorizontalOnlyShake = false, isVerticalOnlyShake = false;
    float oneSideShakeTime = 0, currentOneSideShakeTime = 0;
    bool isFirstMovement = false;

    float targetResolutionX = 0, targetResolutionY = 0;
    Ref<SceneObject> blur;
    Ref<SoundObject> mainTheme;

    REFLECT(CameraController, scaleMinSpeed, scaleMaxSpeed, blurMaxAlpha, blurAppearDuration, blurDisappearDuration,
            blurAppearCurve, blurDisappearCurve)
    REFLECT_METHODS(CameraController, OnUpdatePosition)
};
