/*
 * Carries headless time from run to run in a small file, rewritten about every 29 seconds of that
 * time.
 */
#include "app/headless_clock.h"

namespace Velmora {

namespace {
constexpr std::int64_t TicksPerSecond = 10'000'000;
}  // namespace

std::unique_ptr<ManualTime> HeadlessClock::Resume() const {
    auto time = std::make_unique<ManualTime>();
    if (FileExists(file))
        time->utcTicks = std::max<std::int64_t>(time->utcTicks, std::atoll(ReadFile(file).c_str()));
    return time;
}

void HeadlessClock::StayAhead(std::int64_t utcTicks) {
    if (utcTicks + TicksPerSecond > stored) Store(utcTicks + 30 * TicksPerSecond);
}

void HeadlessClock::Store(std::int64_t utcTicks) {
    // A rename puts the complete file in place, so a kill mid-write leaves the old time intact.
    const Path next = file.string() + "~";
    WriteFile(next, std::to_string(stored = utcTicks));
    std::filesystem::rename(next, file);
}

}  // namespace Velmora
