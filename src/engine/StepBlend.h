#pragma once

#include "engine/Maths.h"

#include <vector>

class Camera;
class Transform;

// Smooth drawing at any frame rate: the game moves in steps of 0.02 s, and drawing shows places between the last two.
// Bodies, skeletons and cameras enter what they move; only drawing sees the blended places.
class StepBlend
{
public:
    // Longer ways in one step are jumps, not moves.
    static constexpr float longestMove = 180; // units
    static constexpr float widestTurn = 1.5f; // radians

    // Whoever moves a transform in steps enters it and takes it out again; several may enter the same.
    static void Add(Transform* transform);
    static void Remove(Transform* transform);

    // A camera's zoom. Its place is its transform's.
    static void Add(Camera* camera);
    static void Remove(Camera* camera);

    static void BeforeStep();                    // remembers where everything is
    static void SetShare(float shareOfStep);     // after a frame's steps. 0: the step before last, 1: the last
    static void BeginDrawing();                  // shows everything at that share
    static void EndDrawing();                    // back to the stepped places
    static float Share();                        // of this frame, or of the last one until SetShare
    static int64_t StepCount();                  // so far
    static bool IsStepping();                    // from BeforeStep to SetShare

    // Where a transform is drawn in this frame: for what must follow the drawn camera.
    static Vector3 DrawnPosition(const Transform& transform);
    static float DrawnHalfHeight(const Camera& camera);

private:
    friend class Transform;
    struct Entry;
    static std::vector<Entry> entries;
    static Matrix DrawnWorld(const Transform& transform);
    static void Forget(Transform* transform); // which is about to end
};
