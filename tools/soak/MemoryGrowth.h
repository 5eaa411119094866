#pragma once

#include <cstdint>
#include <optional>

int64_t UsedMemory(); // KB, resident

// KB by which this process has grown since the last call. None for the first `warmUp` calls, while it still loads data
// that it keeps.
std::optional<int64_t> MemoryGrowth(int warmUp);
