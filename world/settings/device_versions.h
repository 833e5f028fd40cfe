#pragma once

#include <string>
#include <string_view>

namespace Velmora {

// Versions out of what devices say of themselves; 0 when it can't be read.
namespace OSVersionUtils {
int GetAndroidOSVersion(std::string_view operatingSystem);  // "Android OS 11 / API-30 (...)": 30
int GetiOSVersion(std::string_view operatingSystem);        // "iOS 14.4": 14
}  // namespace OSVersionUtils

// Short names of graphics processors, such as "Adreno640" or "A14"; empty for unknown ones.
namespace GPUVersionUtils {
enum class AndroidGPUType { Adreno, Mali, Tegra, Unknown };
enum class IOSGPUType { MSeries, ASeries, PowerVR, Unknown };

AndroidGPUType GetAndroidGPUType(std::string_view name);
std::string GetAndroidGPUVersion(std::string_view name);
IOSGPUType GetIOSGPUType(std::string_view name);
std::string GetIOSGPUVersion(std::string_view name);
}  // namespace GPUVersionUtils

}  // namespace Velmora
