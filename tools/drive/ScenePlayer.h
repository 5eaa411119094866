#pragma once

#include "core/CharacterNameType.h"
#include "duel/Location.h"

#include <optional>

enum class WeaponType : int32_t;
class Character;

struct SceneRequest
{
    WeaponType weapon{};
    CharacterNameType victim = CharacterNameType::Lumberjack;
    LocationType location = LocationType::None; // any
    bool isVictimLeft = false; // otherwise the victim is the right fighter
};

// Starts finishing scenes. Each begins with a real throw at a fighter who has no health left.
class ScenePlayer
{
public:
    // Returns the computing time of the scene's start in milliseconds, or none if no scene has begun. If the weapon
    // doesn't reach the victim, a simulated hit on his head starts the scene.
    static std::optional<double> Begin(const SceneRequest& request);
    static bool HasStruck() { return hasStruck; } // whether the weapon or the simulated hit has struck the victim
    static Character* Victim();

private:
    static void Prepare(const SceneRequest& request);

    static inline bool hasStruck = false;
};
