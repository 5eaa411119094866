#pragma once

#include <cstdint>
#include <vector>

// Returns random numbers, but never one of the last few results.
class StackRandomizer
{
public:
    StackRandomizer(int32_t count, int32_t stackSize) : StackRandomizer(0, count, stackSize) {}
    StackRandomizer(int32_t startValue, int32_t count, int32_t stackSize);

    int32_t GetRandomIndex();

private:
    std::vector<int32_t> objects, stack; // stack: the last results, oldest first
    size_t stackSize;
};
