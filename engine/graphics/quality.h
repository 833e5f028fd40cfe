#pragma once

#include <string_view>

namespace Velmora {

struct RenderSettings;

// What the settings come to at their quality level, which only ever takes away.
struct Quality {
    int antialiasing;
    int figureAntialiasing;  // of small pictures: dolls, whose outlines show most
    int shadowResolution;
    bool hasSimpleLight = false;   // no shadows, rim light or glints
    bool hasCoarseModels = false;  // however large they look; see Mesh::Coarse and LodGroup
    bool hasEffects = true;        // bloom and colour grading, where they are switched on
    // More calls, less to work out for each pixel. See CanvasPainter.
    bool drawsInterfaceInRuns = false;
    // One picture of what rests serves many frames. Without shadows and smoothing alone: shadows of what moves
    // would stay behind, and a smoothed picture can't be copied with its depth.
    bool keepsRestingThings = false;
    // Triangles that a camera can't see are sorted out before they are sent; see TriangleSorter.
    bool sendsSeenAlone = false;

    static Quality Of(const RenderSettings& settings);
};

// By the name that the driver reports.
bool DrawsInSoftware(std::string_view deviceName);

}  // namespace Velmora
