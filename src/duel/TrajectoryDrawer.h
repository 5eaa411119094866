#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class Sprite;

// A dotted arc that shows where a weapon would fly. The dots move smoothly along it, in every frame.
class TrajectoryDrawer : public Component
{
public:
    static SceneObject* MakeTemplate(int32_t minDotsCount, int32_t maxDotsCount);

    void Init();
    void UpdateTrajectory(Vector3 newStartPosition, float newAngle, float newStrength, float ratio);
    void SetTrajectoryActive(bool value);
    void CustomUpdate(float deltaTime); // in the level's fixed step
    void OnEnable() override;

    void PaintDots(Color color);
    const std::vector<Ref<Sprite>>& Dots() const { return dots; }

    void SetIsTutorialDrawer(); // call after Init

private:
    void Graphics_OnBeforeDrawing();
    Color PullColor() const;
    float DrawnPhase() const;

    // Template values
    float dotsTimeInterval = 0.05f; // seconds of flight between two dots; less in an upright view
    int32_t minDotsCount = 5, maxDotsCount = 14; // without a pull, and at full pull
    float dotsMoveSpeed = 1; // dot intervals per second
    Ref<Sprite> dotPrefab;

    bool IsTutorialDrawer = false; // draws rings instead of dots
    float pull = 0; // share of the full pull
    int32_t dotsCount = 0;
    float timeOffset = 0;     // in [0, 1): fraction of a dot, added to dotsCount
    float moveTimeOffset = 0; // in [0, 1): phase of the dots' movement
    Vector3 startPosition;
    float angle = 0;    // radians
    float strength = 0; // units/s
    Color dotsColor;
    std::vector<Ref<Sprite>> dots;

    REFLECT(TrajectoryDrawer, dotsTimeInterval, minDotsCount, maxDotsCount, dotsMoveSpeed, dotPrefab)
};
