#include "core/log/log_header.h"

#if VELMORA_DEVELOPER

#include <chrono>

#include "core/log/debug_tools.h"
#include "core/util/color_helper.h"
#include "engine/base/string_hash.h"

namespace Velmora {

namespace {

const auto startOfProgram = std::chrono::steady_clock::now();
constexpr std::uint8_t colorOffset = 37;

}  // namespace

std::string LogSender::Header(std::string_view message) const {
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - startOfProgram;
    const float hue = ColorHelper::HashCodeToHue(StableStringHash(typeName), colorOffset);
    const std::string header = Format("T{0:F2}s> {1} <{2}{3}>", time.count(), kind, typeName, objectName);
    return DebugTools::ColorCodeMessage(header, ColorFromHsv({hue, 0.5f, 1})) + " " + std::string(message);
}

}  // namespace Velmora

#endif
