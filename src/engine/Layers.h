#pragma once

#include <cstdint>
#include <string_view>

// Physics layers: what a collider is, which decides what it meets.
namespace Layer
{
enum : int32_t
{
    Default, // birds, fruit, power-ups, actors of finishing scenes
    Ground,  // floor and walls
    Weapon,  // weapons and the pieces they emit
    Character,      // part colliders on a standing fighter's bones
    CharacterParts, // ragdoll bodies
    IgnoreCharacterCollisions,
    CharacterGuts,
    FirstSingleCollision,
    MisteryBox,
    IgnoreCollisions, // meets nothing
    UI,               // meets nothing; hit by rays from touches
    Count
};

std::string_view Name(int32_t layer);
bool Meet(int32_t a, int32_t b);
constexpr uint32_t MaskOf(int32_t layer) { return 1u << layer; }
constexpr uint32_t All = ~0u;
} // namespace Layer
