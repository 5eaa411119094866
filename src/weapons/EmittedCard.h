#pragma once

#include "weapons/WeaponGeneral.h"

// One of the pieces into which the card weapon splits. It flies straight on, without gravity.
class EmittedCard : public WeaponGeneral
{
public:
    void Shoot() override;
    void Disabled(bool) override { WeaponGeneral::Disabled(true); } // forced, so that the turn doesn't wait for it
    void OnHitActivation() override { Explode(); }

protected:
    const std::vector<std::string>& PossiblePictures() const override { return possibleCards; }

private:
    std::vector<std::string> possibleCards; // pictures, one of which it shows; from the table of pieces

    REFLECT(EmittedCard, possibleCards)
};
