#include "weapons/WeaponGeneral.h"

#include <cmath>

// Calculations for an ideal arc.

constexpr float gravity = WeaponGeneral::GRAVITY_ACCELERATION;

std::optional<std::array<float, 2>> WeaponGeneral::GetSolutions(float a, float b, float c)
{
    const float discriminant = b * b - 4 * a * c;
    if (a == 0 || !(discriminant >= 0))
        return std::nullopt;
    const float root = std::sqrt(discriminant);
    return std::array{(-b + root) / (2 * a), (-b - root) / (2 * a)};
}

float WeaponGeneral::GetMinPositiveValue(const std::vector<float>& values)
{
    float least = std::numeric_limits<float>::max();
    for (const float value : values)
        if (value > 0 && value < least)
            least = value;
    return least;
}

// Pushes may move the fighters further apart than a heavy weapon can fly.
void WeaponGeneral::GrantReach(Vector3 from, Vector3 target)
{
    constexpr float margin = 1.05f; // otherwise only one angle would reach the target
    const Vector3 way = target - from;
    maxSpeed = std::max(maxSpeed, margin * std::sqrt(Gravity() * (way.Length() + way.y)));
}

ShootingInfo WeaponGeneral::GetShootingInfo(Vector3 startPosition, Vector3 targetPosition, float angle)
{
    // A straight line at this angle passes `fall` above the target; gravity has to bring the weapon down that far.
    const float cosine = std::cos(angle * radiansPerDegree), sine = std::sin(angle * radiansPerDegree);
    const float distance = targetPosition.x - startPosition.x;
    const float fall = distance * sine / cosine + startPosition.y - targetPosition.y;
    const float time = std::sqrt(2 * fall / gravity);
    const float speed = distance / (cosine * time);

    const bool isReachable = std::isfinite(speed) && speed > 0;
    return {angle, isReachable ? speed : maxSpeed, ShootType::None, false};
}

// The flatter of the two angles at which a shot of this speed has fallen by `height` after `distance`.
static float FlatterAngle(float distance, float height, float speed)
{
    const float squaredSpeed = speed * speed;
    const float a = gravity * distance * distance, b = -2 * squaredSpeed * distance;
    if (const auto tangents = WeaponGeneral::GetSolutions(a, b, a - 2 * squaredSpeed * height))
        return std::atan(std::min((*tangents)[0], (*tangents)[1])) * degreesPerRadian;

    // Out of reach: the angle at which the shot is highest after `distance`, or straight up if `distance` is 0.
    const float tangent = squaredSpeed / (gravity * distance);
    return distance > 0 && std::isfinite(tangent) ? std::atan(tangent) * degreesPerRadian : 90;
}

ShootingInfo WeaponGeneral::GetShootingInfoForMaxForce(Vector3 startPosition, Vector3 targetPosition, float maxVelocity)
{
    const float distance = std::abs(targetPosition.x - startPosition.x);
    const float height = std::abs(startPosition.y - targetPosition.y);
    return {FlatterAngle(distance, height, maxVelocity), maxVelocity, ShootType::None, false};
}

ShootingInfo WeaponGeneral::GetShootingInfoForApple(Vector3 startPosition, Vector3 targetPosition, float maxVelocity)
{
    const float distance = std::abs(targetPosition.x - startPosition.x);
    const float height = std::abs(startPosition.y - targetPosition.y);
    return {FlatterAngle(distance, -height, maxVelocity), maxVelocity, ShootType::None, false};
}

static Vector2 StartVelocity(float speed, float degrees) { return Vector2(speed, 0).Rotated(degrees); }

float WeaponGeneral::GetTimeToPositionX(float startPositionX, float targetPositionX)
{
    const float time = (targetPositionX - startPositionX) / ::StartVelocity(startVelocity, emissionAngle).x;
    return std::isfinite(time) ? time : std::numeric_limits<float>::max(); // a vertical shot never gets there
}

std::optional<std::array<float, 2>> WeaponGeneral::GetTimeToPositionY(float startPositionY, float targetPositionY)
{
    return GetSolutions(-gravity / 2, ::StartVelocity(startVelocity, emissionAngle).y,
                        startPositionY - targetPositionY);
}

float WeaponGeneral::GetTimeForTrajectoryPeak() { return ::StartVelocity(startVelocity, emissionAngle).y / gravity; }

float WeaponGeneral::GetPositionYForTime(float time, float startPositionY)
{
    return startPositionY + ::StartVelocity(startVelocity, emissionAngle).y * time - gravity / 2 * time * time;
}

float WeaponGeneral::GetPositionXForTime(float time, float startPositionX)
{
    return startPositionX + ::StartVelocity(startVelocity, emissionAngle).x * time;
}
