#pragma once

#include <cstdint>
#include <string_view>

// Physics layers. A collider's layer decides which other colliders it meets.
namespace Layer
{
enum : int32_t
{
    Default, // birds, fruit, power-ups, objects of finishing scenes
    Ground,  // floor and walls
    Weapon,  // weapons and the pieces they emit
    Character,      // colliders on a fighter's bones
    CharacterParts, // ragdoll bodies
    IgnoreCharacterCollisions,
    CharacterGuts,
    FirstSingleCollision,
    MisteryBox,
    IgnoreCollisions, // meets nothing
    UI,               // meets nothing; used to find what a touch hits
    Count
};

std::string_view Name(int32_t layer);
bool Meet(int32_t a, int32_t b);
constexpr uint32_t MaskOf(int32_t layer) { return 1u << layer; }
constexpr uint32_t All = ~0u;
} // namespace Layer
