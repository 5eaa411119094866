#include "core/DeviceInfo.h"

#include "core/BundlePrefix.h"
#include "engine/Files.h"

#include <SDL_cpuinfo.h>
#include <fstream>

std::string DeviceInfo::UUID()
{
    // The system's own identifier must not leave the device.
    const std::string source = Files::ReadText("/etc/machine-id").value_or("") + BundlePrefix::BundleID();
    return std::to_string(std::hash<std::string>()(source));
}

static int32_t ProcessorMegahertz()
{
    int64_t kilohertz = 0;
    if (std::ifstream("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") >> kilohertz)
        return static_cast<int32_t>(kilohertz / 1000);
    std::ifstream processor("/proc/cpuinfo");
    for (std::string line; std::getline(processor, line);)
        if (line.starts_with("cpu MHz"))
            return static_cast<int32_t>(std::strtod(line.c_str() + line.find(':') + 1, nullptr));
    return 0;
}

PerformanceClass DeviceInfo::CurrentClass()
{
    return ClassOf(ProcessorMegahertz(), SDL_GetSystemRAM(), SDL_GetCPUCount());
}

PerformanceClass DeviceInfo::ClassOf(int32_t megahertz, int32_t megabytes, int32_t cores)
{
    return megahertz >= LIMIT_PROCESSOR_MHZ && megabytes >= LIMIT_RAM_MB && cores >= LIMIT_PROCESSOR_CORES
               ? PerformanceClass::High
               : PerformanceClass::TooLow;
}
