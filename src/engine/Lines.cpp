/*
 * Builds the triangles for lines and trails. Each Draw clears one shared list of band points,
 * fills it with places, widths and colours in world space, and calls DrawBand, which turns that
 * list into vertices and indices. A line takes its points as they are given, while a trail
 * collects marks in OnFrame and lets them expire by age.
 */
#include "engine/Lines.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/StepBlend.h"

REFLECT_FIELDS(LineRenderer, points, isInWorld, startWidth, endWidth, width, startColor, endColor)

// A place on a band, in the world.
struct BandPoint
{
    Vector2 position;
    float width;
    Color color;
};
static std::vector<BandPoint> band; // the one being drawn

// Each point gets four vertices across the band. The outer two are transparent, half a pixel outside, for smooth edges.
static void DrawBand(DrawList& list, const DrawList::Key& key, const std::shared_ptr<Material>& material)
{
    // One point has no direction, and the counts and shares below need size - 1 to be at least 1.
    if (band.size() < 2)
        return;
    // Neighbouring points are joined by three strips of two triangles, so 18 indices: three points
    // take 12 vertices and 36 indices.
    const DrawList::Room room = list.Add(key, material, band.size() * 4, (band.size() - 1) * 18);
    const float feather = 0.5f / list.pixelsPerUnit;
    // Kept from point to point, so that a point without a direction of its own takes the last
    // normal, or this one at the start.
    Vector2 normal{0, 1};
    for (size_t i = 0; i < band.size(); i++)
    {
        // At either end the point is subtracted from itself, which gives a zero vector, so the one
        // real neighbour decides the direction.
        const Vector2 before = (band[i].position - band[i > 0 ? i - 1 : 0].position).Normalized();
        const Vector2 after = (band[std::min(i + 1, band.size() - 1)].position - band[i].position).Normalized();
        const Vector2 along = (before + after).Normalized();
        if (along != Vector2{})
            normal = {-along.y, along.x};
        // Corners are stretched to keep the band's width, but at most to double: sharp ones would stick out far.
        const Vector2 side = before == Vector2{} ? after : before;
        // A right-angled corner has a dot product of 0.71 and is stretched 1.41 times.
        const float stretch = 1 / std::max(0.5f, Dot(along, side));

        // A band thinner than a pixel has no solid part left and fades instead: at a quarter of a
        // pixel wide, its alpha is a quarter.
        const float half = band[i].width / 2, solid = std::max(0.0f, half - feather), clear = half + feather;
        const uint32_t color = PackColor(band[i].color.WithAlpha(band[i].color.a * std::min(1.0f, half / feather)));
        const float share = static_cast<float>(i) / static_cast<float>(band.size() - 1);
        const auto vertex = [&](float distance, float v, uint32_t packed) {
            const Vector2 at = band[i].position + normal * (distance * stretch);
            return Vertex{at.x, at.y, share, v, packed};
        };
        room.vertices[4 * i] = vertex(clear, 0, 0);
        room.vertices[4 * i + 1] = vertex(solid, 0, color);
        room.vertices[4 * i + 2] = vertex(-solid, 1, color);
        room.vertices[4 * i + 3] = vertex(-clear, 1, 0);
    }
    // Between points 0 and 1, the middle strip gets 1, 5, 6 and 1, 6, 2.
    uint16_t* index = room.indices.data();
    for (size_t i = 0; i + 1 < band.size(); i++)
        for (size_t strip = 0; strip < 3; strip++)
            for (const size_t corner : {0, 4, 5, 0, 5, 1})
                *index++ = static_cast<uint16_t>(4 * i + strip + corner);
}

// ---- LineRenderer ----

Bounds LineRenderer::LocalBounds() const
{
    if (points.empty())
        return {};
    float widest = std::max(startWidth, endWidth);
    for (const Keyframe& key : width.Keys())
        widest = std::max(widest, key.value);
    Bounds bounds{points.front(), {}};
    for (const Vector3 point : points)
        bounds.Encapsulate(point);
    // A stretched corner reaches up to twice half the width, hence the whole width here.
    bounds.extents += {widest, widest, 0};
    return bounds;
}

void LineRenderer::Draw(DrawList& list)
{
    const Matrix& world = GetTransform()->World();
    band.clear();
    for (size_t i = 0; i < points.size(); i++)
    {
        // Goes by index, not by distance: the third of five points is at 0.5 wherever it lies.
        const float share = points.size() < 2 ? 0 : static_cast<float>(i) / static_cast<float>(points.size() - 1);
        band.push_back({isInWorld ? points[i].XY() : world.Point(points[i]).XY(),
                        width.IsEmpty() ? Lerp(startWidth, endWidth, share) : width.Evaluate(share),
                        Lerp(startColor, endColor, share)});
    }
    DrawBand(list, SortingKey(), MaterialFor(Texture::White()));
}

// ---- TrailRenderer ----

void TrailRenderer::OnEnable()
{
    // Old marks would otherwise be joined to the place where the object reappears.
    Renderer::OnEnable();
    Clear();
}

void TrailRenderer::OnFrame()
{
    const double now = Clock::Time();
    std::erase_if(trace, [&](const Mark& mark) { return now - mark.time > duration; });
    // The trail follows the drawn object, which is a little behind its place in the game.
    const Vector3 position = StepBlend::DrawnPosition(*GetTransform());
    // An object at rest adds no marks while the old ones expire, so its trail shrinks away.
    if (trace.empty() || (position - trace.back().position).LengthSquared() >= minDistance * minDistance)
        trace.push_back({position, now});
}

Bounds TrailRenderer::LocalBounds() const
{
    Bounds bounds{GetTransform()->Position(), {}};
    for (const Mark& mark : trace)
        bounds.Encapsulate(mark.position);
    const float widest = std::max(startWidth, endWidth);
    bounds.extents += {widest, widest, 0};
    return bounds;
}

void TrailRenderer::Draw(DrawList& list)
{
    const double now = Clock::Time();
    // With a duration of 0.3, a mark 0.15 seconds old has age 0.5 and a width halfway between
    // start and end.
    const auto add = [&](Vector3 position, float age) {
        band.push_back({position.XY(), Lerp(startWidth, endWidth, age), Lerp(startColor, endColor, age)});
    };
    band.clear();
    add(GetTransform()->Position(), 0);
    // Runs from newest to oldest, and skips marks at the object's place, which is already the
    // first point.
    for (size_t i = trace.size(); i-- > 0;)
        if (trace[i].position != GetTransform()->Position())
            add(trace[i].position, std::clamp(static_cast<float>(now - trace[i].time) / duration, 0.0f, 1.0f));
    DrawBand(list, SortingKey(), MaterialFor(Texture::White()));
}
