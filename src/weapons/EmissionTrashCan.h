#pragma once

#include "weapons/Emission.h"

// Emits a random number of pieces, each of a random kind.
class EmissionTrashCan : public Emission
{
public:
    void CreateEmittedObjects(Level* level, const std::vector<EmissionSettings>& settings) override;
    // `numbers`: the pieces' indexes in `prefabs`, as the other device picked them; null: they are picked here.
    void CreateEmittedTrashCanObjects(Level* level, const std::vector<Ref<LevelObject>>& prefabs,
                                      const std::vector<EmissionSettings>& settings,
                                      const std::vector<int32_t>* numbers);

    const std::vector<int32_t>& EmittedWeaponsNumbers() const { return emittedWeaponsNumbers; } // picked last time

protected:
    const std::vector<int32_t>* PickedNumbers() const override { return &emittedWeaponsNumbers; }

private:
    int32_t minWeaponCount = 2, maxWeaponCount = 4;
    float maxWeaponSpeed = 1500;            // units/s
    float emittedWeaponsDamagePerent = 33;

    std::vector<int32_t> emittedWeaponsNumbers;

    REFLECT(EmissionTrashCan, minWeaponCount, maxWeaponCount, maxWeaponSpeed, emittedWeaponsDamagePerent)
};
