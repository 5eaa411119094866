#pragma once

#include <cstdint>
#include <optional>

int64_t UsedMemory(); // KB, resident

// KB that this process has grown by since the last call. None for the first ones, until it has seen all that it keeps.
std::optional<int64_t> MemoryGrowth(int warmUp);
