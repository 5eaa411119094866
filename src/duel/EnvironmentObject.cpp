#include "duel/EnvironmentObject.h"

void EnvironmentObject::OnCreate()
{
    if (!animationEnvironment)
        return;
    animationEnvironment->isSelfAdvancing = false;
    animationEnvironment->GetSkeleton().SetToSetupPose();
    StartEnvironment();
}

void EnvironmentObject::StartEnvironment() { animationEnvironment->State().SetAnimation(0, "idle", true); }

void EnvironmentObject::UpdateEnvironment(float deltaTime)
{
    if (animationEnvironment)
        animationEnvironment->Advance(deltaTime);
}
