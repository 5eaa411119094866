#include "duel/NearestView.h"

#include "duel/CameraController.h"
#include "duel/Location.h"
#include "fighters/Character.h"

#include <algorithm>

float NearestViewOf(const Character& character, Location& location, const CameraController& view)
{
    constexpr float fall = 350, groundPlace = 0.8f; // units; below the view's middle, in halves of its height
    const float x = character.GetTransform()->Position().x;
    float ground = view.LevelSettings().minY;
    for (const float way : {-fall, 0.0f, fall})
        ground = std::min(ground, location.GetPositionOnFloor(x + way).y);
    return (view.LevelSettings().minY - ground) / groundPlace / view.HalfHeightAt(1);
}

float NearestViewOfStruck(const Character& character, Location& location, const CameraController& view)
{
    return std::max({1.0f, reachOfWhoLies / view.HalfWidthAt(1), NearestViewOf(character, location, view)});
}
