/*
 * Merges the triangles of several canvases into shared arrays, so that they can be drawn with
 * fewer groups. Set rebuilds everything when a canvas has changed, and Add moves corners into the
 * world and renumbers their pictures for the group they end up in.
 */
#include "engine/graphics/joined_canvases.h"

namespace Velmora {

namespace {

// The bits below the flag hold the picture's number: with the 32 that the canvas shader tests,
// this is 31.
constexpr std::uint8_t SlotBits = CanvasVertex::Premultiplied - 1;

}  // namespace

// A joined group keeps only pictures and a range of indices, so materials and masks would be lost.
bool JoinedCanvases::CanJoin(const CanvasItem& canvas) {
    return canvas.testDepth && std::ranges::all_of(canvas.batch->Groups(), [](const auto& group) {
               return !group.material && group.step == CanvasBatch::MaskStep::None && group.maskDepth == 0;
           });
}

// Returns true when the arrays were rebuilt. The order of the canvases counts as a change too.
bool JoinedCanvases::Set(std::span<const CanvasItem* const> canvases) {
    std::vector<Source> now;
    for (const CanvasItem* canvas : canvases)
        now.push_back({canvas->batch->Version(), canvas->matrix, canvas->opacity});
    if (now == sources) return false;
    sources = std::move(now);
    vertices.clear();
    indices.clear();
    groups.clear();
    for (const CanvasItem* canvas : canvases) Add(*canvas);
    return true;
}

void JoinedCanvases::Add(const CanvasItem& canvas) {
    const CanvasBatch& batch = *canvas.batch;
    const auto first = static_cast<std::uint32_t>(vertices.size());
    for (CanvasVertex corner : batch.Vertices()) {
        corner.position = Vector3(canvas.matrix * Vector4(corner.position, 1));
        // Adding a half rounds: 255 at opacity 0.5 gives 128. The opacity must lie between 0 and 1
        // for the result to fit a byte.
        corner.color.a =
            static_cast<std::uint8_t>(static_cast<float>(corner.color.a) * canvas.opacity + 0.5f);
        vertices.push_back(corner);
    }
    for (const CanvasBatch::Group& added : batch.Groups()) {
        Group& group = GroupWithRoomFor(added);
        std::uint8_t slots[CanvasBatch::TexturesPerGroup] = {};
        // Pictures fill a group from the front, so the first empty one ends the list. If the group
        // has A and B and B and C are added, the slots become 1 and 2.
        for (int i = 0; i < CanvasBatch::TexturesPerGroup && added.textures[i]; ++i) {
            const auto found = std::ranges::find(group.textures, added.textures[i]);
            slots[i] = static_cast<std::uint8_t>(found - group.textures.begin());
            if (found == group.textures.end()) group.textures.push_back(added.textures[i]);
        }
        for (const std::uint32_t index :
             std::span(batch.Indices()).subspan(added.firstIndex, added.indexCount)) {
            // Read from the batch and not from the joined corner, because several indices can
            // share a corner. It would otherwise be renumbered twice, from 0 to 1 and then from 1
            // to 2.
            const std::uint8_t kind = batch.Vertices()[index].texture;
            vertices[first + index].texture =
                static_cast<std::uint8_t>((kind & ~SlotBits) | slots[kind & SlotBits]);
            indices.push_back(first + index);
        }
        group.indexCount += added.indexCount;
    }
}

JoinedCanvases::Group& JoinedCanvases::GroupWithRoomFor(const CanvasBatch::Group& added) {
    // Only the last group is tried, which keeps the order of drawing.
    if (!groups.empty()) {
        const auto& known = groups.back().textures;
        const auto fresh = std::ranges::count_if(added.textures, [&](const auto& texture) {
            return texture && std::ranges::find(known, texture) == known.end();
        });
        if (std::ssize(known) + fresh <= TexturesPerGroup) return groups.back();
    }
    // Starts at the present end of the indices, so each group covers one unbroken range.
    return groups.emplace_back(Group{.firstIndex = static_cast<std::uint32_t>(indices.size())});
}

}  // namespace Velmora
