#pragma once

#include <cstddef>
#include <cstdint>

// `Game` decides what happens in the game. `Looks` is for effects, so that they don't change the random values that
// `Game` returns.
class Random
{
public:
    static Random Game, Looks;

    explicit Random(uint64_t seed = 1) { Seed(seed); }
    void Seed(uint64_t seed);

    uint32_t Next();
    float Unit();                                // [0, 1)
    float UnitInclusive();                       // [0, 1]
    float Range(float from, float to);           // both included
    int32_t Int(int32_t from, int32_t before);   // [from, before); `from` if that range is empty
    int32_t IntInclusive(int32_t from, int32_t to);
    bool Chance(float probability) { return Unit() < probability; }

    template <class List>
    auto& Pick(List& list) // which must not be empty
    {
        return list[static_cast<size_t>(Int(0, static_cast<int32_t>(list.size())))];
    }

    uint64_t State() const { return state; } // for tests and tools

private:
    uint64_t state = 0;
};
