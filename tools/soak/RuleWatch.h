#pragma once

#include "Episode.h"
#include "engine/Component.h"
#include "engine/Maths.h"

#include <array>

enum class WeaponType : int32_t;
class Level;
class WeaponGeneral;

// Watches what must never happen in a duel, such as somebody who aims while he lies. In hunts it watches only a few
// rules.
class RuleWatch : public Component
{
public:
    struct Rule
    {
        const char* breach;
        float longest; // seconds that the breach may last
    };
    static constexpr std::array rules{
        Rule{"nobody can throw", 8},
        Rule{"hurt while somebody aims", 0},
        Rule{"a spent weapon acts while somebody aims", 0},
        Rule{"lies while somebody aims", 0},
        Rule{"hovers or sinks while somebody aims", 0},
        Rule{"stands inside the other", 0},
        Rule{"a blow takes no health", 0},
        Rule{"health goes without a blow", 0},
        Rule{"a weapon hangs in the air", 8}, // some hover for a while, or lie on others
        Rule{"the winner stays dazed", 2}, // until he celebrates
        Rule{"an offer after the end", 0.5f}, // it takes a moment to leave
    };

    void OnFixedStep() override;

    const std::array<Episode, rules.size()>& Breaches() const { return breaches; } // the longest for each rule

private:
    enum RuleNumber // in the order of `rules`
    {
        NoThrow,
        LateHarm,
        LateDeed,
        AimLying,
        AimOffGround,
        AimInside,
        EmptyBlow,
        HiddenHarm,
        Hanging,
        DazedWinner,
        LateOffer
    };
    struct StillWeapon
    {
        Ref<const WeaponGeneral> weapon;
        Vector3 place;
        float time = 0; // seconds that it has hung there
    };

    void Watch(RuleNumber rule, bool isBroken);
    void WatchAim(const Level& level);
    void WatchHealth(const Level& level);
    void WatchWeapons(const Level& level);
    void WatchEnd(const Level& level);
    static bool Hangs(const WeaponGeneral& weapon, const Level& level);

    std::array<Episode, rules.size()> breaches;
    std::array<float, rules.size()> lasting{}; // seconds
    double watchTime = 0;
    WeaponType thrown{};    // the last weapon that was thrown
    std::string weaponName; // and its name
    float aimTime = 0; // seconds since this turn's weapon came into the hand
    float health = 0; // of both fighters
    std::vector<Ref<const SceneObject>> blows; // the effects that show them
    std::vector<StillWeapon> stillWeapons;

    REFLECT(RuleWatch)
};
