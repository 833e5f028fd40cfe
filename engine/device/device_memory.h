#pragma once

namespace Velmora::DeviceMemoryUtils {

// In megabytes; 0 when the system doesn't say.
int GetTotalMemory();
int GetAvailableMemory();  // to programs, at this moment

}  // namespace Velmora::DeviceMemoryUtils
