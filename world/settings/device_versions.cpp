/*
 * Reads system versions and short graphics processor names out of the text that a device reports.
 * The type is found first by plain search, and then a pattern for that type cuts out the model.
 * Text that doesn't fit gives 0 for a system version.
 */
#include "world/settings/device_versions.h"

#include <charconv>

#include "engine/base/regex.h"

namespace Velmora {

namespace {

// The whole text must be a number that fits an int: "30" gives 30, while an empty text, "3a" or an
// overflow gives 0.
int ToNumber(std::string_view text) {
    int number = 0;
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    return read.ec == std::errc() && read.ptr == text.data() + text.size() ? number : 0;
}

bool Has(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

// Group 0 is the whole match, without the text that a lookbehind requires in front of it.
std::string Found(const Regex& pattern, std::string_view text, std::size_t group = 0) {
    const auto match = pattern.Match(text);
    return match ? std::string(match->groups[group]) : std::string();
}

}  // namespace

int OSVersionUtils::GetAndroidOSVersion(std::string_view operatingSystem) {
    static const Regex level("(?<=API-)([0-9]*)");
    return Has(operatingSystem, "Android") ? ToNumber(Found(level, operatingSystem)) : 0;
}

int OSVersionUtils::GetiOSVersion(std::string_view operatingSystem) {
    // The lazy part takes one character and the group the digits after it, so "iOS 14.4" matches
    // "1" and "4", together "14", and stops at the dot.
    static const Regex major("(?<=iOS\\s).+?([0-9]*)");
    return Has(operatingSystem, "iOS") ? ToNumber(Found(major, operatingSystem)) : 0;
}

namespace GPUVersionUtils {

AndroidGPUType GetAndroidGPUType(std::string_view name) {
    if (Has(name, "Adreno")) return AndroidGPUType::Adreno;
    if (Has(name, "Mali")) return AndroidGPUType::Mali;
    return Has(name, "Tegra") ? AndroidGPUType::Tegra : AndroidGPUType::Unknown;
}

std::string GetAndroidGPUVersion(std::string_view name) {
    static const Regex adreno("(?<=Adreno\\s)(?:\\(TM\\)\\s)*([0-9]*)"), mali("(?<=Mali-)(.[0-9]*)"),
        tegra("(?<=Tegra\\s)(X[0-9]*)");
    switch (GetAndroidGPUType(name)) {
        case AndroidGPUType::Adreno: {
            // Group 1 leaves out the "(TM)" that the whole match would contain: "Adreno (TM) 640"
            // becomes "Adreno640".
            const std::string number = Found(adreno, name, 1);
            return number.empty() ? number : "Adreno" + number;
        }
        case AndroidGPUType::Mali:
            return "Mali" + Found(mali, name);
        case AndroidGPUType::Tegra:
            return "Tegra" + Found(tegra, name);
        default:
            return {};
    }
}

IOSGPUType GetIOSGPUType(std::string_view name) {
    // M has to be tested before A, since "Apple M1" contains an A too.
    if (Has(name, "M")) return IOSGPUType::MSeries;
    if (Has(name, "PowerVR")) return IOSGPUType::PowerVR;
    return Has(name, "A") ? IOSGPUType::ASeries : IOSGPUType::Unknown;
}

std::string GetIOSGPUVersion(std::string_view name) {
    static const Regex chip("(?<=Apple\\s)(.[0-9]*)");
    const IOSGPUType type = GetIOSGPUType(name);
    if (type == IOSGPUType::PowerVR) return "PowerVR";
    return type == IOSGPUType::Unknown ? std::string() : Found(chip, name);
}

}  // namespace GPUVersionUtils

}  // namespace Velmora
