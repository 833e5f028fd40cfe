/*
 * Lists the known graphics processors of both platforms once each as macro tables, and expands
 * them into enums and into readable lists of names. A new entry therefore appears in both. Its
 * value must be a free bit, and the masks that are to cover it need that bit as well.
 */
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/device/device.h"

// Graphics processors as flags. Segments are chosen by rank, so these serve only to describe a requirement.
namespace Velmora {

// clang-format off
#define ANDROID_GPUS(X)                                                                                          \
    X(Adreno690, 1) X(Adreno685, 2) X(Adreno680, 4) X(Adreno675, 8) X(Adreno660, 16) X(Adreno650, 32)            \
    X(Adreno642, 64) X(Adreno640, 128) X(Adreno630, 256) X(Adreno620, 1 << 11) X(Adreno619, 1 << 12)             \
    X(Adreno618, 1 << 13) X(Adreno616, 1 << 14) X(Adreno540, 1 << 15) X(MaliG78, 1 << 16) X(MaliG77, 1 << 17)    \
    X(MaliG76, 1 << 18) X(MaliG72, 1 << 19) X(MaliG71, 1 << 20) X(MaliG57, 1 << 21) X(MaliT880, 1 << 22)         \
    X(MaliT760, 1 << 23) X(TegraX1, 1 << 24) X(UnknownAdreno, 1 << 28) X(AnyAdreno, 0x1000F9FF)                  \
    X(UnknownMali, 1 << 29) X(AnyMali, 0x20FF0000) X(UnknownTegra, 1 << 30) X(AnyTegra, 0x41000000)              \
    X(Unknown, INT32_MIN) X(Any, -234882561)
// Any, 0x70000FFF, joins the twelve model bits 0 to 11 with the three unknown bits 28 to 30.
#define IOS_GPUS(X)                                                                                              \
    X(M1, 1) X(AnyMSeries, 1) X(A14, 2) X(A12Z, 4) X(A12X, 8) X(U1, 16) X(AnyUSeries, 16) X(A13, 32) X(A12, 64)  \
    X(A11, 128) X(A10X, 256) X(A9X, 512) X(A10, 1024) X(A9, 2048) X(UnknownASeries, 1 << 28)                     \
    X(AnyASeries, 0x10000DEE) X(UnknownPowerVRSeries, 1 << 29) X(AnyPowerVRSeries, 0x20000F00)                   \
    X(Unknown, 1 << 30) X(Any, 0x70000FFF)
// clang-format on

#define GPU_VALUE(name, value) name = value,
// Unknown is INT32_MIN, bit 31 alone, so the type must be signed and 32 bits wide. AnyAdreno,
// 0x1000F9FF, joins bits 0 to 8, 11 to 15 and 28.
enum class AndroidGPUVersion : std::int32_t { ANDROID_GPUS(GPU_VALUE) };
enum class iOSGPUVersion : std::int32_t { IOS_GPUS(GPU_VALUE) };
#undef GPU_VALUE

namespace SettingsLogging {

inline std::string FormatForLog(std::string_view message) {
    return "<color=#0099ff>[SettingsProvider] - " + std::string(message) + "</color>";
}

// Each name brings its own separator and the literals are joined at compile time, so the Android
// list begins ", Adreno690, Adreno685".
inline std::string ConstructGPURequirementList(DevicePlatform platform) {
#define GPU_NAME(name, value) ", " #name
    if (platform == DevicePlatform::Android) return ANDROID_GPUS(GPU_NAME);
    if (platform == DevicePlatform::IPhone) return IOS_GPUS(GPU_NAME);
#undef GPU_NAME
    return "Invalid Platform";
}

}  // namespace SettingsLogging

#undef ANDROID_GPUS
#undef IOS_GPUS

}  // namespace Velmora
