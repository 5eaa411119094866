/*
 * Arithmetic for vectors, rotations, matrices, bounds and curves. Angles come in and go out in
 * degrees and are turned into radians inside. Lengths, volumes and durations of 0 are caught
 * before a division, so these cases give a defined result.
 */
#include "engine/Maths.h"

// A vector of length 0 gives the default one, which DrawBand relies on to notice points without a
// direction.
Vector2 Vector2::Normalized() const
{
    const float length = Length();
    return length > 0 ? *this / length : Vector2();
}

// Turning (1, 0) by 90 degrees gives (0, 1).
Vector2 Vector2::Rotated(float degrees) const
{
    const float sine = std::sin(degrees * radiansPerDegree), cosine = std::cos(degrees * radiansPerDegree);
    return {x * cosine - y * sine, x * sine + y * cosine};
}

Vector3 Vector3::Normalized() const
{
    const float length = Length();
    return length > 0 ? *this / length : Vector3();
}

Quaternion Quaternion::AboutZ(float degrees)
{
    // Quaternions hold the sine and cosine of half the angle: 90 degrees gives about 0.707 for
    // both z and w.
    const float half = degrees * radiansPerDegree / 2;
    return {0, 0, std::sin(half), std::cos(half)};
}

Quaternion Quaternion::FromEuler(Vector3 degrees)
{
    const Vector3 half = degrees * (radiansPerDegree / 2);
    const Quaternion aboutX{std::sin(half.x), 0, 0, std::cos(half.x)};
    const Quaternion aboutY{0, std::sin(half.y), 0, std::cos(half.y)};
    // ToEuler takes the rotation apart in this same order, so the two must change together.
    return aboutY * aboutX * AboutZ(degrees.z);
}

// In degrees, in [0, 360). A tiny negative angle plus 360 would be rounded to 360 itself.
static float PositiveAngle(float radians)
{
    // The callers pass results of atan2, from -180 to 180 degrees, so one added turn is enough:
    // -90 becomes 270.
    const float degrees = radians * degreesPerRadian;
    const float positive = degrees < 0 ? degrees + 360 : degrees;
    return positive < 360 ? positive : 0;
}

Vector3 Quaternion::ToEuler() const
{
    // Entries of the rotation's matrix, by row and column.
    const float m00 = 1 - 2 * (y * y + z * z), m20 = 2 * (x * z - w * y);
    const float m10 = 2 * (x * y + w * z), m11 = 1 - 2 * (x * x + z * z), m12 = 2 * (y * z - w * x);
    const float m02 = 2 * (x * z + w * y), m22 = 1 - 2 * (x * x + y * y);

    // Never negative, so x comes out between -90 and 90: an x of 100 returns as 80, with y and z
    // each half a turn further.
    const float cosineX = std::hypot(m10, m11);
    const float aboutX = std::atan2(-m12, cosineX) * degreesPerRadian;
    // The entries used below are all near 0 here and would give random angles. Angles of (90, 50,
    // 20) come back as (90, 30, 0).
    if (cosineX < 1e-4f) // x is 90 or -90: y and z turn about the same axis, and y gets the whole turn
        return {aboutX, PositiveAngle(std::atan2(-m20, m00)), 0};
    return {aboutX, PositiveAngle(std::atan2(m02, m22)), PositiveAngle(std::atan2(m10, m11))};
}

Quaternion Quaternion::Normalized() const
{
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    return length > 0 ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion();
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t)
{
    float cosine = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    const float sign = cosine < 0 ? -1.0f : 1.0f; // q and -q are the same rotation; this sign gives the shorter way
    // Rounding can push the product slightly above 1, where acos gives NaN.
    cosine = std::min(cosine * sign, 1.0f);

    float shareFrom = 1 - t, shareTo = t;
    if (cosine < 0.9995f) // otherwise the shares above are good enough, and sin(angle) is too close to 0
    {
        const float angle = std::acos(cosine);
        shareFrom = std::sin(angle * (1 - t)) / std::sin(angle);
        shareTo = std::sin(angle * t) / std::sin(angle);
    }
    shareTo *= sign;
    // The plain shares cut straight across the arc, which shortens the result a little, so it is
    // brought back to length 1.
    return Quaternion{from.x * shareFrom + to.x * shareTo, from.y * shareFrom + to.y * shareTo,
                      from.z * shareFrom + to.z * shareTo, from.w * shareFrom + to.w * shareTo}
        .Normalized();
}

Matrix Matrix::Inverse() const
{
    constexpr float noLength = 1e-10f;
    const bool hasRight = right.Length() > noLength, hasUp = up.Length() > noLength,
               hasForward = forward.Length() > noLength;

    // An axis of length 0 is replaced by one at right angles to the other two, so that they can be inverted.
    Vector3 a = right, b = up, c = forward;
    // This works for one missing axis. With two missing, the cross products are 0, so the volume
    // and the whole inverse become 0.
    if (!hasRight)
        a = Cross(b, c).Normalized();
    if (!hasUp)
        b = Cross(c, a).Normalized();
    if (!hasForward)
        c = Cross(a, b).Normalized();

    const float volume = Dot(a, Cross(b, c));
    const float scale = volume != 0 ? 1 / volume : 0;
    // A missing axis keeps a zero row, so the inverse gives 0 along it instead of an invented
    // coordinate.
    const Vector3 x = hasRight ? Cross(b, c) * scale : Vector3();
    const Vector3 y = hasUp ? Cross(c, a) * scale : Vector3();
    const Vector3 z = hasForward ? Cross(a, b) * scale : Vector3();

    // x, y and z are the rows of the inverse, but the constructor takes columns, so they are
    // written transposed.
    Matrix inverse{{x.x, y.x, z.x}, {x.y, y.y, z.y}, {x.z, y.z, z.z}, {}};
    // Chosen so that the old origin is mapped to zero. It needs the axes set above.
    inverse.origin = -inverse.Direction(origin);
    return inverse;
}

Vector3 Bounds::ClosestPoint(Vector3 p) const
{
    const Vector3 min = Min(), max = Max();
    return {std::clamp(p.x, min.x, max.x), std::clamp(p.y, min.y, max.y), std::clamp(p.z, min.z, max.z)};
}

void Bounds::Encapsulate(Vector3 p) { Encapsulate(Bounds{p, {}}); }

// A bounds of size 0 still counts as a point, so start from a real point, as both LocalBounds
// methods do.
void Bounds::Encapsulate(const Bounds& other)
{
    const Vector3 min = Min(), max = Max(), otherMin = other.Min(), otherMax = other.Max();
    *this = FromMinMax({std::min(min.x, otherMin.x), std::min(min.y, otherMin.y), std::min(min.z, otherMin.z)},
                       {std::max(max.x, otherMax.x), std::max(max.y, otherMax.y), std::max(max.z, otherMax.z)});
}

float Hermite(const Keyframe& from, const Keyframe& to, float time)
{
    const float duration = to.time - from.time;
    if (duration <= 0)
        return to.value;
    // An infinite tangent would spoil the sum below, so the value holds until the next key's time.
    if (std::isinf(from.outTangent) || std::isinf(to.inTangent)) // a step
        return time < to.time ? from.value : to.value;

    const float t = (time - from.time) / duration;
    const float t2 = t * t, t3 = t2 * t;
    // Tangents are slopes per unit of time, hence the factor duration. At t = 0.5 the values weigh
    // 0.5 each and the tangents 0.125 and -0.125.
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * duration * from.outTangent +
           (3 * t2 - 2 * t3) * to.value + (t3 - t2) * duration * to.inTangent;
}

float SmoothStep(float from, float to, float t)
{
    // Outside 0 to 1 the cubic would turn back. Inside, 0.25 becomes about 0.156.
    t = std::clamp(t, 0.0f, 1.0f);
    return Lerp(from, to, t * t * (3 - 2 * t));
}

float DeltaAngle(float from, float to)
{
    // Takes the nearest whole turn away: from 350 to 10 is -340, which becomes 20. Exactly half a
    // turn is given as 180, never -180.
    const float turn = std::remainder(to - from, 360.0f);
    return turn <= -180 ? turn + 360 : turn;
}
