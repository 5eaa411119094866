#pragma once

#include "core/SingletonComponent.h"

// Offers during and after a match. None can be made yet.
class ProposalManager : public SingletonComponent<ProposalManager>
{
public:
    bool IsAvalaibleMoreLife() const { return false; }
    bool IsAvalaibleSecondFatalityChance() const { return false; }
    void ShowInterstitialResult() {}

    // How surely the computer hits after the player took another life
    float MinProbabilityAfterMoreLife() const { return minProbabilityAfterMoreLife; }
    float MaxProbabilityAfterMoreLife() const { return maxProbabilityAfterMoreLife; }

private:
    float minProbabilityAfterMoreLife = 0.3f, maxProbabilityAfterMoreLife = 0.6f;

    REFLECT(ProposalManager, minProbabilityAfterMoreLife, maxProbabilityAfterMoreLife)
};
