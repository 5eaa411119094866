#pragma once

#include "core/CustomDebug.h"
#include "engine/Random.h"
#include "engine/Ref.h"

#include <algorithm>
#include <vector>

// Helpers for lists. The random, first or last object of an empty list is the type's default value.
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

    // The elements that only one list contains: those of list1, then those of list2.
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

    template <class T>
    static bool ArrayContains(const std::vector<Ref<T>>& list, const T* value) // always false for null
    {
        return value && std::find(list.begin(), list.end(), value) != list.end();
    }

    // Null entries of list1 match anything.
    template <class T>
    static bool ArrayEqual(const std::vector<Ref<T>>& list1, const std::vector<Ref<T>>& list2)
    {
        return std::equal(list1.begin(), list1.end(), list2.begin(), list2.end(),
                          [](const T* one, const T* other) { return !one || one == other; });
    }

    // Replaces a list of another length by desiredLength default values. With ensureAtLeast, a longer list is kept.
    template <class T>
    static void EnsureLength(std::vector<T>& list, size_t desiredLength, bool ensureAtLeast = false)
    {
        if (list.size() != desiredLength && !(ensureAtLeast && list.size() > desiredLength))
            list = std::vector<T>(desiredLength);
    }
};

class ArrayHelper
{
public:
    template <class T>
    static T& AddArrayElement(std::vector<T>& list, T element = {})
    {
        return list.emplace_back(std::move(element));
    }

    template <class T>
    static void DeleteArrayElement(std::vector<T>& list, int32_t index)
    {
        if (index < 0 || static_cast<size_t>(index) >= list.size())
            CustomDebug::LogWarning("invalid index in DeleteArrayElement: " + std::to_string(index));
        else
            list.erase(list.begin() + index);
    }
};

// Uses a list as a queue. Dequeue and Peek need a list that isn't empty.
class ListQueueExtension
{
public:
    template <class T>
    static void Enqueue(std::vector<T>& list, T item)
    {
        list.push_back(std::move(item));
    }
    template <class T>
    static T Dequeue(std::vector<T>& list)
    {
        T first = std::move(list.front());
        list.erase(list.begin());
        return first;
    }
    template <class T>
    static T& Peek(std::vector<T>& list)
    {
        return list.front();
    }
};
