/*
 * Draws repeatable random numbers: equal seeds give equal sequences. Next advances the state one
 * step, and the other methods scale its 32 bits to a float or integer range.
 */
#include "engine/Random.h"

#include <algorithm>

Random Random::Game{1}, Random::Looks{2};

constexpr uint64_t multiplier = 6364136223846793005u, increment = 1442695040888963407u;

void Random::Seed(uint64_t seed)
{
    state = (seed + increment) * multiplier + increment; // neighbouring seeds give different first numbers
}

// A permuted congruential generator: small, fast, and without visible patterns.
uint32_t Random::Next()
{
    const uint64_t old = state;
    state = old * multiplier + increment;
    const auto mixed = static_cast<uint32_t>((old >> 18 ^ old) >> 27);
    const auto turn = static_cast<uint32_t>(old >> 59);
    // Rotates right by turn; the mask keeps the left shift below 32 when turn is 0.
    return mixed >> turn | mixed << (-turn & 31);
}

float Random::Unit() { return static_cast<float>(Next() >> 8) * 0x1p-24f; }

float Random::UnitInclusive() { return static_cast<float>(Next() >> 8) / 0xFFFFFF; }

float Random::Range(float from, float to)
{
    const auto [low, high] = std::minmax(from, to);
    // Rounding could otherwise carry the result just past an end.
    return std::clamp(from + (to - from) * UnitInclusive(), low, high);
}

int32_t Random::Int(int32_t from, int32_t before)
{
    if (before <= from)
        return from;
    const uint64_t count = static_cast<uint64_t>(static_cast<int64_t>(before) - from);
    // With from 0 and count 6, a Next() of 2^31 gives 3.
    return static_cast<int32_t>(from + static_cast<int64_t>(count * Next() >> 32));
}

int32_t Random::IntInclusive(int32_t from, int32_t to)
{
    if (to <= from)
        return from;
    // Can reach 2^32, which still can't overflow the 64-bit product below.
    const uint64_t count = static_cast<uint64_t>(static_cast<int64_t>(to) - from + 1);
    return static_cast<int32_t>(from + static_cast<int64_t>(count * Next() >> 32));
}
