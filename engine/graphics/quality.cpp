/*
 * Works out what is really drawn from the render settings, and recognises software renderers by
 * parts of their device name.
 */
#include "engine/graphics/quality.h"

#include "engine/graphics/renderer.h"

namespace Velmora {

Quality Quality::Of(const RenderSettings& settings) {
    const int level = std::min(settings.qualityLevel, settings.highestQualityLevel);
    Quality quality{.antialiasing = settings.antialiasing,
                    .figureAntialiasing = settings.antialiasing,
                    .shadowResolution = settings.shadowResolution};
    // The steps add up: level 0 passes through both blocks, so its shadow resolution is capped at
    // 1024 as well. Antialiasing of 4 becomes 2 at level 1, while figureAntialiasing stays at 4.
    if (level <= 1) {
        quality.antialiasing = std::min(quality.antialiasing, 2);
        quality.shadowResolution = std::min(quality.shadowResolution, 1024);
    }
    if (level <= 0) {
        quality.antialiasing = 1;
        quality.hasSimpleLight = quality.hasCoarseModels = true;
        quality.drawsInterfaceInRuns = quality.keepsRestingThings = true;
        quality.sendsSeenAlone = true;
        quality.hasEffects = false;
    }
    return quality;
}

bool DrawsInSoftware(std::string_view deviceName) {
    return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader", "Software"},
                               [&](const char* name) { return deviceName.find(name) != deviceName.npos; });
}

}  // namespace Velmora
