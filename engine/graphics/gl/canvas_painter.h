#pragma once

#include <map>
#include <memory>
#include <span>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "engine/graphics/gl/buffers.h"
#include "engine/graphics/gl/program.h"
#include "engine/graphics/gl/textures.h"
#include "engine/graphics/joined_canvases.h"

namespace Velmora {

struct RenderStatistics;

// Draws canvases. A group of triangles with all its pictures and letters is one call; or, in runs, one for each
// stretch of one kind, whose program does nothing that this kind doesn't need.
class CanvasPainter {
public:
    explicit CanvasPainter(GlTextures& textures) : textures(textures) {}

    void BeginFrame(bool drawsInRuns);
    void Draw(const CanvasItem& item, const ShaderKeywords& globalKeywords, RenderStatistics& statistics);
    void DrawJoined(std::span<const CanvasItem* const> canvases, RenderStatistics& statistics);

private:
    using Pictures = std::span<const std::shared_ptr<Texture>>;
    struct Run {
        std::uint8_t kind;  // as in the corners
        std::uint32_t firstIndex, indexCount;
    };
    struct Copy : Buffers {
        std::vector<Run> runs;
        int lastUse = 0;

        void Fill(const std::vector<CanvasVertex>& corners, const std::vector<std::uint32_t>& order);
    };
    struct JoinedCopy : Copy {
        JoinedCanvases canvases;
    };

    const GlProgram& ProgramFor(const Shader* shader, int pictures, int kind = AnyKind);
    void Use(const GlProgram& program, const CanvasItem& item, Pictures pictures, bool isMask) const;
    void DrawPlain(const Copy& copy, std::uint32_t firstIndex, std::uint32_t indexCount, Pictures pictures,
                   int places, const CanvasItem& item, RenderStatistics& statistics);

    GlTextures& textures;
    std::map<std::tuple<const Shader*, int, int>, std::unique_ptr<GlProgram>> programs;
    std::unordered_map<std::uint64_t, std::unique_ptr<Copy>> copies;  // by the version of the batch
    std::vector<std::unique_ptr<JoinedCopy>> joined;                  // in the order of the frame
    std::size_t joinedUsed = 0;
    int frame = 0;
    bool drawsInRuns = false;
};

}  // namespace Velmora
