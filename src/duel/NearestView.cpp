#include "duel/NearestView.h"

#include "duel/CameraController.h"
#include "duel/Location.h"
#include "fighters/Character.h"

#include <algorithm>

// The scale that shows `ground` at `place` (0: the view's middle, 1: its lower edge) with the camera at its lowest.
static float ScaleThatShows(float ground, float place, const CameraController& view)
{
    return (view.LevelSettings().minY - ground) / place / view.HalfHeightAt(1);
}

float NearestViewOfFeet(const Character* character, const CameraController& view)
{
    constexpr float feetPlace = 0.9f;
    return character ? ScaleThatShows(character->GetTransform()->Position().y, feetPlace, view) : 0;
}

float NearestViewOf(const Character& character, Location& location, const CameraController& view)
{
    constexpr float fall = 350, groundPlace = 0.8f; // fall: units to either side
    const float x = character.GetTransform()->Position().x;
    float ground = view.LevelSettings().minY;
    for (const float way : {-fall, 0.0f, fall})
        ground = std::min(ground, location.GetPositionOnFloor(x + way).y);
    return ScaleThatShows(ground, groundPlace, view);
}

float NearestViewOfStruck(const Character& character, Location& location, const CameraController& view)
{
    return std::max({1.0f, reachOfWhoLies / view.HalfWidthAt(1), NearestViewOf(character, location, view)});
}
