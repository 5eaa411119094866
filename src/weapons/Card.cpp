#include "weapons/Card.h"

#include "engine/ComponentNames.h"

#include <cmath>

static const NamedComponent<Card> named;

void Card::UpdateNonPhysicalWeapon(float deltaTime)
{
    if (!isFlying)
        return;
    velocity.y -= Gravity() * deltaTime;
    AdvanceCentre(deltaTime);
    Sway(std::cos(currentAngle));
    const Vector3 way = Step();
    if (SweepAndCollide(way))
        return;
    if (isRotateFromDirection)
        FaceAlong(way);
    MoveTo(previousWavePosition);
}
