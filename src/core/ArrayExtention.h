#pragma once

#include "engine/Random.h"

#include <algorithm>
#include <vector>

// Lists, where an empty one has an answer too: the type's default value.
class ArrayExtention
{
public:
    template <class T>
    static T RandomObject(const std::vector<T>& list)
    {
        return list.empty() ? T{} : Random::Game.Pick(list);
    }
    template <class T>
    static T FirstObject(const std::vector<T>& list)
    {
        return list.empty() ? T{} : list.front();
    }
    template <class T>
    static T LastObject(const std::vector<T>& list)
    {
        return list.empty() ? T{} : list.back();
    }

    // What only one of them has: the first one's, then the second one's.
    template <class T>
    static std::vector<T> Diff(const std::vector<T>& list1, const std::vector<T>& list2)
    {
        std::vector<T> difference;
        const auto addMissing = [&difference](const std::vector<T>& from, const std::vector<T>& in) {
            std::copy_if(from.begin(), from.end(), std::back_inserter(difference),
                         [&in](const T& item) { return std::find(in.begin(), in.end(), item) == in.end(); });
        };
        addMissing(list1, list2);
        addMissing(list2, list1);
        return difference;
    }
};
