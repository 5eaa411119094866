#pragma once

#include <cstddef>
#include <functional>
#include <span>

// The engine has one game in a process, so many games are shared among processes, which keep their notes in common
// memory.

// Zeroed, for as long as the program runs.
void* SharedBytes(size_t size);

template <class T>
std::span<T> SharedMemory(size_t count)
{
    return {static_cast<T*>(SharedBytes(sizeof(T) * count)), count};
}

// Calls `work` once with each number below `count`, in as many processes as there are cores, whose logs are quiet. If
// one dies at its work, another takes over the rest.
void OnAllCores(int count, const std::function<void(int number)>& work);
