#include "render/FlatProgressBar.h"

#include "engine/SceneObject.h"

#include <algorithm>

void FlatProgressBar::SetFillAmount(float value) { mFillAmount = std::clamp(value, 0.0f, 1.0f); }

// The picture as the unit square: what is left of it, as a polygon.
static std::vector<Vector2> FilledPart(FillDirection direction, float amount)
{
    if (direction == FillDirection::Horizontal)
        return {{0, 0}, {0, 1}, {amount, 1}, {amount, 0}};
    if (direction == FillDirection::Vertical)
        return {{0, 0}, {0, amount}, {1, amount}, {1, 0}};

    // The sweep begins at `start` degrees; corners that it has passed belong to the part, and so does the ray it
    // reached.
    const bool isQuarter = direction == FillDirection::Radial90, isHalf = direction == FillDirection::Radial180;
    const Vector2 centre = isQuarter ? Vector2{0, 0} : isHalf ? Vector2{0.5f, 0} : Vector2{0.5f, 0.5f};
    const float start = isHalf ? 180 : 90, sweep = (isQuarter ? 90.0f : isHalf ? 180.0f : 360.0f) * amount;
    const auto onEdge = [centre](float degrees) {
        const Vector2 way = Vector2{1, 0}.Rotated(degrees);
        const float toX = way.x > 1e-5f ? (1 - centre.x) / way.x : way.x < -1e-5f ? -centre.x / way.x : 1e9f;
        const float toY = way.y > 1e-5f ? (1 - centre.y) / way.y : way.y < -1e-5f ? -centre.y / way.y : 1e9f;
        return centre + way * std::min(toX, toY);
    };
    std::vector<std::pair<float, Vector2>> passed;
    for (const Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}})
        if (corner != centre)
        {
            const float turn = std::fmod(start - (corner - centre).Angle() + 720, 360.0f);
            if (turn > 0 && turn < sweep)
                passed.emplace_back(turn, corner);
        }
    std::sort(passed.begin(), passed.end(), [](const auto& a, const auto& b) { return a.first < b.first; });

    std::vector<Vector2> part{centre, onEdge(start)};
    for (const auto& [turn, corner] : passed)
        part.push_back(corner);
    part.push_back(onEdge(start - sweep));
    return part;
}

void FlatProgressBar::Draw(DrawList& list)
{
    if (mFillAmount <= 0 || !Region())
        return;
    if (mFillAmount >= 1)
    {
        FlatBaseSprite::Draw(list);
        return;
    }
    const std::vector<Vector2> part = FilledPart(fillDirection, mFillAmount);
    const Bounds bounds = LocalBounds();
    const Rect& uv = Region()->uv;
    const Matrix& world = GetTransform()->World();
    const uint32_t packed = PackColor(color);
    const DrawList::Room room =
        list.Add(SortingKey(), MaterialFor(CollectionInst().Inst()->GetTexture()), part.size(), (part.size() - 2) * 3);
    for (size_t i = 0; i < part.size(); i++)
    {
        Vector2 at = part[i];
        if (invert)
            (fillDirection == FillDirection::Vertical ? at.y : at.x) =
                1 - (fillDirection == FillDirection::Vertical ? at.y : at.x);
        const Vector3 local = bounds.Min() + Scaled(bounds.Size(), {at.x, at.y, 0});
        const Vector2 point = world.Point(local.XY());
        room.vertices[i] = {point.x, point.y, uv.x + at.x * uv.width, uv.MaxY() - at.y * uv.height, packed};
    }
    for (size_t i = 0; i + 2 < part.size(); i++)
    {
        room.indices[i * 3] = 0;
        room.indices[i * 3 + 1] = static_cast<uint16_t>(i + 1);
        room.indices[i * 3 + 2] = static_cast<uint16_t>(i + 2);
    }
}
