#pragma once

#include "fatalities/FatalityBase.h"

class CharacterBase;

// The finishing scenes that a fighter can die in.
class Fatalities : public Component
{
public:
    // Replaces the finishing scenes of the previous match with those of `weapons`, and loads their assets in advance.
    static void LoadFor(const std::vector<CharacterBase*>& fighters, const std::vector<WeaponType>& weapons);

    const std::vector<Ref<FatalityBase>>& FatalityPrefabs() const { return fatalityPrefabs; }

private:
    std::vector<Ref<FatalityBase>> fatalityPrefabs;

    REFLECT(Fatalities, fatalityPrefabs)
};
