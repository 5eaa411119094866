#pragma once

#include "duel/EnvironmentObject.h"

// Grazes now and then, and looks about in between.
class EnvironmentDeer : public EnvironmentObject
{
public:
    static SceneObject* MakeTemplate();

    void StartEnvironment() override;
    void UpdateEnvironment(float deltaTime) override;

private:
    float delayBetweenAnimationsMin = 5, delayBetweenAnimationsMax = 10; // seconds
    float currentDelay = 0;                                             // left until the next time

    REFLECT(EnvironmentDeer, delayBetweenAnimationsMin, delayBetweenAnimationsMax)
};
