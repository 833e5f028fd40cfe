#pragma once

#include <string_view>

namespace Velmora {

struct RenderSettings;

// What the settings come to at their quality level, which only ever takes away.
struct Quality {
    int antialiasing;
    int shadowResolution;
    bool hasSimpleLight = false;   // no shadows, rim light or glints
    bool hasCoarseModels = false;  // the finest level of detail is left out
    bool hasEffects = true;        // bloom and colour grading, where they are switched on
    float worldScale = 1;  // cameras draw this much smaller; the interface keeps the screen's resolution

    static Quality Of(const RenderSettings& settings);
};

// By the name that the driver reports.
bool DrawsInSoftware(std::string_view deviceName);

}  // namespace Velmora
