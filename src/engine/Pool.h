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

// Memory for what comes and goes in hundreds: scene objects, components, routines. Given back, a piece waits for the
// next of its size. For the main thread only. Under the address sanitizer each piece is the system's, so that it sees
// every use after the end.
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
