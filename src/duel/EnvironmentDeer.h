#pragma once

#include "duel/EnvironmentObject.h"

// A deer that grazes now and then.
class EnvironmentDeer : public EnvironmentObject
{
public:
    static SceneObject* MakeTemplate();

    void StartEnvironment() override;
    void UpdateEnvironment(float deltaTime) override;

private:
    float delayBetweenAnimationsMin = 5, delayBetweenAnimationsMax = 10; // seconds
    float currentDelay = 0;                                             // seconds until the next animation

    REFLECT(EnvironmentDeer, delayBetweenAnimationsMin, delayBetweenAnimationsMax)
};
