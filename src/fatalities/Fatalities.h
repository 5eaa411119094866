#pragma once

#include "fatalities/FatalityBase.h"

// The finishing scenes that a fighter can die in.
class Fatalities : public Component
{
public:
    const std::vector<Ref<FatalityBase>>& FatalityPrefabs() const { return fatalityPrefabs; }

private:
    std::vector<Ref<FatalityBase>> fatalityPrefabs; // templates

    REFLECT(Fatalities, fatalityPrefabs)
};
