#pragma once

#include "fatalities/FatalityElement.h"

// His bones show, on and off, until two eyes are left in the air, and a smell.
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
