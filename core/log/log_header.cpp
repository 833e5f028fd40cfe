#include "core/log/log_header.h"

#if VELMORA_DEVELOPER

#include <cxxabi.h>

#include <chrono>
#include <cstdlib>

#include "core/log/debug_tools.h"
#include "core/util/color_helper.h"
#include "engine/base/string_hash.h"

namespace Velmora {

namespace {

const auto startOfProgram = std::chrono::steady_clock::now();
constexpr std::uint8_t colorOffset = 37;

}  // namespace

std::string LogSender::NameOf(const std::type_info& type) {
    int status = 0;
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    const std::string full = readable ? readable : type.name();
    std::free(readable);
    return std::string(ShortTypeName(full));
}

std::string LogSender::Header(std::string_view message) const {
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - startOfProgram;
    const float hue = ColorHelper::HashCodeToHue(StableStringHash(typeName), colorOffset);
    const std::string header = Format("T{0:F2}s> {1} <{2}{3}>", time.count(), kind, typeName, objectName);
    return DebugTools::ColorCodeMessage(header, ColorFromHsv({hue, 0.5f, 1})) + " " + std::string(message);
}

}  // namespace Velmora

#endif
