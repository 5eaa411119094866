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
    bool isVictimLeft = false; // the scene comes from the other side
};

// Begins finishing scenes, each by a real throw at a fighter who waits for the last blow.
class ScenePlayer
{
public:
    // Gives the milliseconds that the start took, or nothing if no scene has begun. A weapon that doesn't come to him
    // is made up for by a plain blow.
    static std::optional<double> Begin(const SceneRequest& request);
    static bool HasStruck() { return hasStruck; } // otherwise the throw has missed him
    static Character* Victim();

private:
    static void Prepare(const SceneRequest& request);

    static inline bool hasStruck = false;
};
