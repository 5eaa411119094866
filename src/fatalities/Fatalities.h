#pragma once

#include "fatalities/FatalityBase.h"

class CharacterBase;

// The finishing scenes that a fighter can die in.
class Fatalities : public Component
{
public:
    // Before a match: both may die by either's weapons. Makes the templates of these scenes with all that they show,
    // so that a scene reads no file, and forgets those of the match before.
    static void LoadFor(const std::vector<CharacterBase*>& fighters, const std::vector<WeaponType>& weapons);

    const std::vector<Ref<FatalityBase>>& FatalityPrefabs() const { return fatalityPrefabs; }

private:
    std::vector<Ref<FatalityBase>> fatalityPrefabs; // templates

    REFLECT(Fatalities, fatalityPrefabs)
};
