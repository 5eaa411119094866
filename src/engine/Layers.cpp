#include "engine/Layers.h"

#include <array>

namespace Layer
{
namespace
{
constexpr std::array<std::string_view, Count> names{
    "Default",
    "Ground",
    "Weapon",
    "Character",
    "CharacterParts",
    "IgnoreCharacterCollisions",
    "CharacterGuts",
    "FirstSingleCollision",
    "MisteryBox",
    "IgnoreCollisions",
    "UI",
};

template <class... Layers>
constexpr uint32_t These(Layers... layers)
{
    return (MaskOf(layers) | ... | 0u);
}

// The layers that each layer meets. A lying fighter is hit through the colliders on its bones, so its ragdoll only
// needs to meet the ground and other ragdolls.
constexpr std::array<uint32_t, Count> meets{
    /* Default */ These(Default, Ground, Weapon, Character, IgnoreCharacterCollisions, FirstSingleCollision),
    /* Ground */
    These(Default, Weapon, CharacterParts, IgnoreCharacterCollisions, CharacterGuts, FirstSingleCollision, MisteryBox),
    /* Weapon */ These(Default, Ground, Character),
    /* Character */ These(Default, Weapon),
    /* CharacterParts */ These(Ground, CharacterParts),
    /* IgnoreCharacterCollisions */ These(Default, Ground),
    /* CharacterGuts */ These(Ground),
    /* FirstSingleCollision */ These(Default, Ground),
    /* MisteryBox */ These(Ground),
    /* IgnoreCollisions */ 0,
    /* UI */ 0,
};

constexpr bool IsSymmetric()
{
    for (int32_t a = 0; a < Count; ++a)
        for (int32_t b = 0; b < Count; ++b)
            if ((meets[a] >> b & 1) != (meets[b] >> a & 1))
                return false;
    return true;
}
static_assert(IsSymmetric());

constexpr bool IsLayer(int32_t layer) { return layer >= 0 && layer < Count; }
} // namespace

std::string_view Name(int32_t layer) { return IsLayer(layer) ? names[layer] : std::string_view(); }

bool Meet(int32_t a, int32_t b) { return IsLayer(a) && IsLayer(b) && (meets[a] & MaskOf(b)); }
} // namespace Layer
