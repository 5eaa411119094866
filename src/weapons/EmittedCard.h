#pragma once

#include "weapons/WeaponGeneral.h"

// Flies straight on from where the cards were split.
class EmittedCard : public WeaponGeneral
{
public:
    void Shoot() override;
    void Disabled(bool) override { WeaponGeneral::Disabled(true); } // the turn waits for it no longer
    void OnHitActivation() override { Explode(); }

protected:
    const std::vector<std::string>& PossiblePictures() const override { return possibleCards; }

private:
    std::vector<std::string> possibleCards; // pictures, one of which it shows; from the table of pieces

    REFLECT(EmittedCard, possibleCards)
};
