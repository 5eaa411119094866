#include "core/StackRandomizer.h"

#include "engine/Random.h"

#include <algorithm>
#include <cassert>
#include <numeric>

StackRandomizer::StackRandomizer(int32_t startValue, int32_t count, int32_t stackSize)
    : objects(static_cast<size_t>(count)), stackSize(static_cast<size_t>(std::min(stackSize, count - 1)))
{
    assert(count > 0);
    std::iota(objects.begin(), objects.end(), startValue);
}

int32_t StackRandomizer::GetRandomIndex()
{
    std::vector<int32_t> candidates;
    std::copy_if(objects.begin(), objects.end(), std::back_inserter(candidates),
                 [this](int32_t object) { return std::find(stack.begin(), stack.end(), object) == stack.end(); });
    const int32_t drawn = Random::Game.Pick(candidates);
    stack.push_back(drawn);
    if (stack.size() > stackSize)
        stack.erase(stack.begin());
    return drawn;
}
