#pragma once

#include "weapons/SwayingWeapon.h"

// Flutters along its arc. Also used for the paper plane.
class Card : public SwayingWeapon
{
public:
    void OnHitActivation() override { Explode(); }

protected:
    const std::vector<std::string>& PossiblePictures() const override { return possibleCards; }

private:
    std::vector<std::string> possibleCards; // pictures, one of which it shows; from the weapons table

    REFLECT(Card, possibleCards)
};
