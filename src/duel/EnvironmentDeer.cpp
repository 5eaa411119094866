#include "duel/EnvironmentDeer.h"

#include "engine/Random.h"
#include "engine/SceneObject.h"

SceneObject* EnvironmentDeer::MakeTemplate()
{
    SceneObject* object = SceneObject::CreateTemplate("Deer");
    auto* deer = object->Add<EnvironmentDeer>();
    deer->animationEnvironment = object->Add<SkeletonAnimation>();
    deer->animationEnvironment->skinName = "actors/deer";
    return object;
}

void EnvironmentDeer::StartEnvironment()
{
    animationEnvironment->State().SetAnimation(0, "idle", false);
    currentDelay = Random::Looks.Range(delayBetweenAnimationsMin, delayBetweenAnimationsMax);
}

void EnvironmentDeer::UpdateEnvironment(float deltaTime)
{
    EnvironmentObject::UpdateEnvironment(deltaTime);
    currentDelay -= deltaTime;
    if (currentDelay < 0)
        StartEnvironment();
}
