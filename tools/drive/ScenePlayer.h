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
    // Gives the milliseconds that the start took, or nothing if the weapon kills without a scene. A throw that misses
    // is made up for by a plain blow.
    static std::optional<double> Begin(const SceneRequest& request);
    static Character* Victim();

private:
    static void Prepare(const SceneRequest& request);
};
