#pragma once

#include <memory>

#include "engine/app/clock.h"
#include "engine/files/files.h"

namespace Velmora {

// Headless time is moved by hand and would begin anew with each run. This keeps it in the data folder, so that
// a second run never starts before the first one's last save.
class HeadlessClock {
public:
    explicit HeadlessClock(const Path& dataFolder) : file(dataFolder / "headless_clock.txt") {}

    std::unique_ptr<ManualTime> Resume() const;
    // Before each frame. The stored time runs a little ahead, since the program may be killed at any moment.
    void StayAhead(std::int64_t utcTicks);
    void Store(std::int64_t utcTicks);

private:
    const Path file;
    std::int64_t stored = 0;
};

}  // namespace Velmora
