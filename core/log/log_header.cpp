/*
 * Builds the coloured header with time, kind and type that stands before a sender's message.
 */
#include "core/log/log_header.h"

#if VELMORA_DEVELOPER

#include "core/log/debug_tools.h"
#include "core/util/color_helper.h"
#include "engine/app/application.h"
#include "engine/base/string_hash.h"

namespace Velmora {

namespace {

constexpr std::uint8_t ColorOffset = 37;

}  // namespace

std::string LogSender::Header(std::string_view message) const {
    Application* application = Application::TryCurrent();
    // Without an application there is no clock to ask, and the time reads 0.
    const double time = application ? application->GetClock().RealTime() : 0;
    // The hue depends on the type name alone, so all senders of one type share a colour.
    const float hue = ColorHelper::HashCodeToHue(StableStringHash(typeName), ColorOffset);
    const std::string header = Format("T{0:F2}s> {1} <{2}{3}>", time, kind, typeName, objectName);
    return DebugTools::ColorCodeMessage(header, ColorFromHsv({hue, 0.5f, 1})) + " " + std::string(message);
}

}  // namespace Velmora

#endif
