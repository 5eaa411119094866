#include "MemoryGrowth.h"

#include <fstream>
#include <unistd.h>
#include <utility>

int64_t UsedMemory()
{
    int64_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * sysconf(_SC_PAGESIZE) / 1024;
}

std::optional<int64_t> MemoryGrowth(int warmUp)
{
    static int calls = 0;
    static int64_t memory = 0;
    const int64_t before = std::exchange(memory, UsedMemory());
    return calls++ >= warmUp ? std::optional(memory - before) : std::nullopt;
}
