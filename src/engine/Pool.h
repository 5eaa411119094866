#pragma once

#include <array>
#include <cstddef>
#include <new>

#if defined(__SANITIZE_ADDRESS__)
#define POOL_IS_PLAIN 1
#elif defined(__has_feature)
#if __has_feature(address_sanitizer)
#define POOL_IS_PLAIN 1
#endif
#endif

// Memory for objects that are created and destroyed in large numbers: scene objects, components, routines. A piece that
// is given back is reused for the next object of its size. For the main thread only. With the address sanitizer, all
// memory comes from the system instead, so that the sanitizer can notice the use of freed memory.
class Pool
{
public:
    static void* Take(size_t size)
    {
#ifndef POOL_IS_PLAIN
        if (size <= largest)
        {
            Piece*& first = free[Class(size)];
            if (!first)
                Refill(Class(size));
            Piece* taken = first;
            first = taken->next;
            return taken;
        }
#endif
        return ::operator new(size);
    }

    static void Give(void* memory, size_t size)
    {
#ifndef POOL_IS_PLAIN
        if (size <= largest)
        {
            Piece*& first = free[Class(size)];
            first = new (memory) Piece{first};
            return;
        }
#endif
        ::operator delete(memory, size);
    }

private:
    struct Piece
    {
        Piece* next;
    };
    static constexpr size_t grain = 16, largest = 1024, chunk = 32 * 1024; // bytes

    static constexpr size_t Class(size_t size) { return (size + grain - 1) / grain; }
    static void Refill(size_t sizeClass);

    static inline std::array<Piece*, largest / grain + 1> free{};
};
