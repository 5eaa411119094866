#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class Sprite;

// A dotted arc: where a weapon would fly. The dots flow along it without a break, also between two steps.
class TrajectoryDrawer : public Component
{
public:
    static SceneObject* MakeTemplate(int32_t minDotsCount, int32_t maxDotsCount);

    void Init();
    void UpdateTrajectory(Vector3 newStartPosition, float newAngle, float newStrength, float ratio);
    void SetTrajectoryActive(bool value);
    void CustomUpdate(float deltaTime); // the level's fixed step
    void OnEnable() override;

    void PaintDots(Color color);
    const std::vector<Ref<Sprite>>& Dots() const { return dots; }

    void SetIsTutorialDrawer(); // once it has its dots

private:
    void Graphics_OnBeforeDrawing();
    Color PullColor() const;
    float DrawnPhase() const;

    // Template values
    float dotsTimeInterval = 0.05f; // seconds of flight between two dots
    int32_t minDotsCount = 5, maxDotsCount = 14; // without and at full stretch
    float dotsMoveSpeed = 1; // intervals that the dots flow in a second
    Ref<Sprite> dotPrefab;

    bool IsTutorialDrawer = false; // hollow rings, which nobody takes for the own throw
    float pull = 0; // share of the full one
    int32_t dotsCount = 0;
    float timeOffset = 0;     // in [0, 1): how much of one more dot the stretch gives
    float moveTimeOffset = 0; // in [0, 1): phase of the flow
    Vector3 startPosition;
    float angle = 0;    // radians
    float strength = 0; // units/s
    Color dotsColor;
    std::vector<Ref<Sprite>> dots;

    REFLECT(TrajectoryDrawer, dotsTimeInterval, minDotsCount, maxDotsCount, dotsMoveSpeed, dotPrefab)
};
