/*
 * Draws interface triangles from buffers that stay on the graphics card between frames. A single
 * canvas finds its buffers by the version of its batch, joined canvases by their turn in the
 * frame, and both end in the same routine for groups without mask or material. Programs are built
 * at first use and kept. BeginFrame has to come before the draws of each frame, because it
 * restarts the count of turns and frees what has gone unused.
 */
#include "engine/graphics/gl/canvas_painter.h"

#include "engine/graphics/gl/vertex_layout.h"
#include "engine/graphics/renderer.h"

namespace Velmora {

namespace {

constexpr int KeptFrames = 120;  // how long triangles outlive their last use
// Masks the bits below the Premultiplied flag, which hold the picture's slot; this needs that flag
// to be a single bit.
constexpr std::uint8_t SlotBits = CanvasVertex::Premultiplied - 1;

// Canvases test depth at most and never write it, so their own order decides what covers what.
// Alpha has its own factors so that coverage adds up: half-opaque on an empty target leaves 0.5,
// where the colour factors would leave 0.25. Depth writes are still off afterwards.
void SetBlending(bool testDepth) {
    if (testDepth)
        glEnable(GL_DEPTH_TEST);
    else
        glDisable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(false);
    glDisable(GL_CULL_FACE);
    glDisable(GL_STENCIL_TEST);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// The stencil counts the masks around a pixel. Raise at depth 0 turns 0 into 1 under its
// triangles, a group of depth 1 then shows only there, and Lower at depth 1 turns it back to 0.
// Mask triangles change the count without showing any colour.
void SetMask(const CanvasBatch::Group& group) {
    using enum CanvasBatch::MaskStep;
    const bool isMask = group.step != None;
    glColorMask(!isMask, !isMask, !isMask, !isMask);
    if (!isMask && group.maskDepth == 0) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, group.maskDepth, ~0u);
    glStencilOp(GL_KEEP, GL_KEEP, group.step == Raise ? GL_INCR : group.step == Lower ? GL_DECR : GL_KEEP);
}

RenderPlan::State StateOf(const Material& material, const ShaderKeywords& globalKeywords) {
    const Shader& shader = material.GetShader();
    RenderPlan::State state{.shader = &shader};
    for (const auto& property : shader.properties) {
        if (property.isTexture)
            state.textures.push_back(material.GetTexture(property.id).get());
        else
            state.values.push_back(material.GetVector(property.id));
    }
    // Bit i stands for the shader's keyword i, whether the material or the global set turns it on:
    // the first and third together give 5.
    for (std::size_t i = 0; i < shader.keywords.size(); ++i) {
        if (material.IsKeywordEnabled(shader.keywords[i]) || globalKeywords.IsEnabled(shader.keywords[i]))
            state.keywords |= 1u << i;
    }
    return state;
}

void DrawTriangles(std::uint32_t firstIndex, std::uint32_t indexCount, RenderStatistics& statistics) {
    // The offset counts bytes, four for each index, and refers to the index buffer of the bound
    // layout.
    glDrawElements(GL_TRIANGLES, static_cast<int>(indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(std::size_t{firstIndex} * 4));
    ++statistics.drawCalls;
    statistics.triangles += static_cast<int>(indexCount / 3);
}

}  // namespace

void CanvasPainter::Copy::Fill(const std::vector<CanvasVertex>& corners,
                               const std::vector<std::uint32_t>& order) {
    Buffers::Fill(corners.data(), corners.size() * sizeof(CanvasVertex), order, true);
    Attribute(0, 3, GL_FLOAT, false, sizeof(CanvasVertex), offsetof(CanvasVertex, position));
    Attribute(1, 2, GL_FLOAT, false, sizeof(CanvasVertex), offsetof(CanvasVertex, uv));
    Attribute(2, 4, GL_UNSIGNED_BYTE, true, sizeof(CanvasVertex), offsetof(CanvasVertex, color));
    IntegerAttribute(3, 4, GL_UNSIGNED_BYTE, sizeof(CanvasVertex), offsetof(CanvasVertex, texture));
    // Neighbouring triangles of one kind become one run, judged by their first corner, so all
    // three corners must agree. Kinds 1, 1, 2 give a run of six indices from 0 and one of three
    // from 6. Groups play no part here, so a run can reach across their borders.
    runs.clear();
    for (std::uint32_t i = 0; i < order.size(); i += 3) {
        const std::uint8_t kind = corners[order[i]].texture;
        if (runs.empty() || runs.back().kind != kind) runs.push_back({.kind = kind, .firstIndex = i});
        runs.back().indexCount += 3;
    }
}

void CanvasPainter::BeginFrame(bool inRuns) {
    ++frame;
    drawsInRuns = inRuns;
    // A copy last used in frame 10 goes in frame 131. Its destructor deletes the buffers, so the
    // context must be current.
    std::erase_if(copies, [this](const auto& copy) { return frame - copy.second->lastUse > KeptFrames; });
    // Keeps as many joined copies as the last frame used and starts again at the first.
    joined.resize(std::exchange(joinedUsed, 0));
}

const GlProgram& CanvasPainter::ProgramFor(const Shader* shader, int pictures, int kind) {
    auto& program = programs[{shader, pictures, kind}];
    // A failed build leaves the entry empty, so the next call tries again.
    if (!program) program = MakeCanvasProgram(shader, pictures, kind);
    if (!program) throw Error("The graphics driver refuses the shader of the interface");
    return *program;
}

void CanvasPainter::Use(const GlProgram& program, const CanvasItem& item, Pictures pictures,
                        bool isMask) const {
    glUseProgram(program.id);
    glUniformMatrix4fv(program.canvas, 1, false, &item.matrix[0][0]);
    glUniform1f(program.opacity, item.opacity);
    glUniform1i(program.isMask, isMask);
    for (int i = 0; i < std::ssize(pictures); ++i)
        textures.Bind(i, pictures[static_cast<std::size_t>(i)].get());
}

void CanvasPainter::Draw(const CanvasItem& item, const ShaderKeywords& globalKeywords,
                         RenderStatistics& statistics) {
    const CanvasBatch& batch = *item.batch;
    if (batch.IsEmpty()) return;
    // Only a new version leads to an upload; a batch that changed under its old version would
    // still be drawn with the old triangles.
    auto& copy = copies[batch.Version()];
    if (!copy) {
        copy = std::make_unique<Copy>();
        copy->Fill(batch.Vertices(), batch.Indices());
    }
    copy->lastUse = frame;
    SetBlending(item.testDepth);
    glBindVertexArray(copy->layout);
    for (const CanvasBatch::Group& group : batch.Groups()) {
        if (group.indexCount == 0) continue;
        SetMask(group);
        if (!group.material && group.step == CanvasBatch::MaskStep::None) {
            DrawPlain(*copy, group.firstIndex, group.indexCount, group.textures,
                      CanvasBatch::TexturesPerGroup, item, statistics);
            continue;
        }
        const Shader* shader = group.material ? &group.material->GetShader() : nullptr;
        // Other shaders fall back to the built-in program, though the group still gets just one
        // picture.
        if (shader && !shader->isInterface) shader = nullptr;
        // A special material reads one picture.
        const Pictures pictures =
            Pictures(group.textures).first(group.material ? 1 : std::size(group.textures));
        const GlProgram& program = ProgramFor(shader, static_cast<int>(pictures.size()));
        Use(program, item, pictures, group.step != CanvasBatch::MaskStep::None);
        if (shader) program.UseState(StateOf(*group.material, globalKeywords), textures, 1);
        DrawTriangles(group.firstIndex, group.indexCount, statistics);
    }
    // A mask may have come last; without this, whatever is drawn next would leave no colour.
    glColorMask(true, true, true, true);
    glDisable(GL_STENCIL_TEST);
}

void CanvasPainter::DrawJoined(std::span<const CanvasItem* const> canvases, RenderStatistics& statistics) {
    if (joinedUsed == joined.size()) joined.push_back(std::make_unique<JoinedCopy>());
    JoinedCopy& copy = *joined[joinedUsed++];
    // The n-th call of a frame meets the copy of the n-th call before, and uploads only if Set
    // reports a change. Stencil and colour mask aren't touched here, so they must be as Draw
    // leaves them.
    if (copy.canvases.Set(canvases)) copy.Fill(copy.canvases.Vertices(), copy.canvases.Indices());
    SetBlending(true);
    glBindVertexArray(copy.layout);
    for (const JoinedCanvases::Group& group : copy.canvases.Groups())
        DrawPlain(copy, group.firstIndex, group.indexCount, group.textures, JoinedCanvases::TexturesPerGroup,
                  {}, statistics);
}

void CanvasPainter::DrawPlain(const Copy& copy, std::uint32_t firstIndex, std::uint32_t indexCount,
                              Pictures pictures, int places, const CanvasItem& item,
                              RenderStatistics& statistics) {
    if (!drawsInRuns) {
        Use(ProgramFor(nullptr, places), item, pictures, false);
        DrawTriangles(firstIndex, indexCount, statistics);
        return;
    }
    const std::uint32_t endIndex = firstIndex + indexCount;
    // Finds the run that holds the first index; the one before always exists, as runs start at 0.
    // With runs from 0, 6 and 30, a group from 12 to 36 begins in the second and draws 12 to 30,
    // then 30 to 36.
    auto run = std::ranges::upper_bound(copy.runs, firstIndex, {}, &Run::firstIndex) - 1;
    for (; run != copy.runs.end() && run->firstIndex < endIndex; ++run) {
        const std::uint32_t first = std::max(run->firstIndex, firstIndex),
                            end = std::min(run->firstIndex + run->indexCount, endIndex);
        const bool isFill = (run->kind & CanvasVertex::PlainFill) != 0;
        // The slot is taken out of the program's key and picks the picture instead, so all slots
        // share one program.
        Use(ProgramFor(nullptr, 1, run->kind & ~SlotBits), item,
            isFill ? Pictures() : pictures.subspan(run->kind & SlotBits, 1), false);
        DrawTriangles(first, end - first, statistics);
    }
}

}  // namespace Velmora
