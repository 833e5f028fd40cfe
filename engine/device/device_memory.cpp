/*
 * Reads memory sizes from /proc/meminfo and hands free heap memory back to the system.
 */
#include "engine/device/device_memory.h"

#include <malloc.h>

#include <fstream>
#include <string>

namespace Velmora::DeviceMemoryUtils {

namespace {

// The system's lines read "MemTotal:       24564100 kB".
int ReadMegabytes(std::string_view name) {
    std::ifstream file("/proc/meminfo");
    for (std::string line; std::getline(file, line);) {
        // atoll skips the spaces and stops before kB; 24564100 / 1024 gives 23988, rounded down.
        if (line.starts_with(name)) return static_cast<int>(std::atoll(line.c_str() + name.size()) / 1024);
    }
    // Also the answer when the file can't be opened.
    return 0;
}

}  // namespace

int GetTotalMemory() {
    return ReadMegabytes("MemTotal:");
}

int GetAvailableMemory() {
    return ReadMegabytes("MemAvailable:");
}

void ReturnFreeMemory() {
    malloc_trim(0);
}

}  // namespace Velmora::DeviceMemoryUtils
