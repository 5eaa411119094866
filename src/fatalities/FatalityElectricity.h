#pragma once

#include "fatalities/FatalityElement.h"

// The victim's bones flash up until he vanishes. Only his shoes and two eyes are left.
class FatalityElectricity : public FatalityElement
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void PlayFatalityStartSound() override;

protected:
    void OnVanished() override;

private:
    REFLECT(FatalityElectricity)
};
