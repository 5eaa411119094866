#pragma once

#include <cstddef>
#include <functional>
#include <span>

// A process can run only one game at a time. Many games are therefore played in several processes, which write their
// results to shared memory.

// Returns memory filled with zeros, shared with all processes that are started later. It is never freed.
void* SharedBytes(size_t size);

template <class T>
std::span<T> SharedMemory(size_t count)
{
    return {static_cast<T*>(SharedBytes(sizeof(T) * count)), count};
}

// Calls `work` once with each number below `count`, in as many processes as there are cores. They log only errors. If a
// process crashes, a new one goes on with the next number.
void OnAllCores(int count, const std::function<void(int number)>& work);
