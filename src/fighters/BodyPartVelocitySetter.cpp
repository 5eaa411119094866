#include "fighters/BodyPartVelocitySetter.h"

#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"

void BodyPartVelocitySetter::OnFirstFrame()
{
    auto* body = Owner()->Get<RigidBody>();
    if (!body)
        return;
    const float x = Random::Game.Range(velocityMinX, velocityMaxX), y = Random::Game.Range(velocityMinY, velocityMaxY);
    body->SetVelocity({x, y, body->Velocity().z});
    body->SetAngularVelocity({0, 0, angleVelocity});
}
