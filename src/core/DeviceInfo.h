#pragma once

#include "engine/Reflect.h"

ENUM(PerformanceClass, TooLow = 0, iPhone4 = 1, iPhone4S = 2, iPad3 = 3, iPad4 = 4, iPhone5 = 5, High = 6)

class DeviceInfo
{
public:
    static constexpr int32_t LIMIT_PROCESSOR_MHZ = 1400, LIMIT_RAM_MB = 1000, LIMIT_PROCESSOR_CORES = 4;

    static std::string UUID(); // always the same on this device, but reveals nothing about it
    static PerformanceClass CurrentClass();
    static PerformanceClass ClassOf(int32_t megahertz, int32_t megabytes, int32_t cores);
};
