#pragma once

namespace Velmora::DeviceMemoryUtils {

// In megabytes; 0 when the system doesn't say.
int GetTotalMemory();
int GetAvailableMemory();  // to programs, at this moment

// Gives back what the program has freed. Otherwise the system gets only what lies at the end of the heap, and a
// city that was left would go on taking room between what has stayed. It takes some milliseconds.
void ReturnFreeMemory();

}  // namespace Velmora::DeviceMemoryUtils
