#include "engine/Pool.h"

// New pieces are handed out in the order of their addresses, so that objects created together lie together in memory.
void Pool::Refill(size_t sizeClass)
{
    const size_t size = sizeClass * grain;
    auto* memory = static_cast<std::byte*>(::operator new(chunk));
    Piece* next = nullptr;
    for (size_t i = chunk / size; i-- > 0;)
        next = new (memory + i * size) Piece{next};
    free[sizeClass] = next;
}
