/*
 * Collects interface shapes as vertices and indices, split into groups that can be drawn one after
 * the other. Pictures and letters end in AddCorners, which asks Slot for a group and a texture
 * place, applies the current transform, opacity and saturation, and cuts against the clip planes.
 * The setters, clips and masks are state that works on what is added afterwards, so their order
 * among the Add calls matters. Letters take a detour through three layers and reach the groups
 * with DrawLetters. PushClip and PopClip must pair up, and a mask needs BeginMask, EndMask and
 * PopMask in this order.
 */
#include "engine/graphics/canvas_batch.h"

#include "engine/base/text.h"
#include "engine/graphics/font.h"
#include "engine/graphics/material.h"

namespace Velmora {

namespace {

constexpr std::uint32_t QuadOrder[] = {0, 1, 2, 0, 2, 3};
constexpr std::array<Color, 4> EvenColors{White, White, White, White};

// One counter serves all batches, so two of them can't get the same number; 0 stays for a batch to
// which nothing was added.
std::uint64_t NextVersion() {
    static std::atomic<std::uint64_t> last = 0;
    return ++last;
}

CanvasVertex Between(const CanvasVertex& a, const CanvasVertex& b, float t) {
    CanvasVertex result = a;
    result.position = glm::mix(a.position, b.position, t);
    result.uv = glm::mix(a.uv, b.uv, t);
    result.color = Lerp(Color(a.color), Color(b.color), t);
    return result;
}

std::uint8_t ToByte(float share) {
    return static_cast<std::uint8_t>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f);
}

}  // namespace

void CanvasBatch::Clear() {
    // The exchange puts all state back to its defaults, transform and material included; only the
    // lists' memory is then taken back, so that a rebuild need not allocate it again.
    CanvasBatch old = std::exchange(*this, CanvasBatch());
    const auto keepMemory = [](auto& list, auto& oldList) {
        list.swap(oldList);
        list.clear();
    };
    keepMemory(vertices, old.vertices);
    keepMemory(indices, old.indices);
    keepMemory(groups, old.groups);
    for (std::size_t i = 0; i < std::size(letters); ++i) keepMemory(letters[i], old.letters[i]);
    keepMemory(clip, old.clip);
    keepMemory(folded, old.folded);
    keepMemory(masks, old.masks);
}

void CanvasBatch::SetMaterial(std::shared_ptr<const Material> value) {
    static const int saturationId = ShaderPropertyId("_Saturation");
    static const int rampId = ShaderPropertyId("_ColorRampTex");
    saturation = 255;
    // Such a material is reduced to its saturation, which goes into the corners. With no material
    // left to compare, its shapes join plain ones in a group. A ramp texture can't go into a
    // corner, so a material with one stays separate.
    if (value && value->GetShader().name == "Interface" && !value->GetTexture(rampId)) {
        saturation = ToByte(value->GetFloat(saturationId));
        folded.push_back({value, value->Version()});
        value = nullptr;
    }
    material = std::move(value);
}

bool CanvasBatch::IsStale() const {
    return std::ranges::any_of(folded,
                               [](const auto& entry) { return entry.material->Version() != entry.version; });
}

std::uint8_t CanvasBatch::Slot(const std::shared_ptr<Texture>& texture) {
    auto fits = [&](const Group& group) {
        return group.material == material && group.step == step && group.maskDepth == maskDepth;
    };
    // A special material reads its picture from the first place, so it can't share a group with other
    // pictures.
    const int places = material ? 1 : TexturesPerGroup;
    // Only the last group is looked at, since joining an earlier one would change the order of
    // drawing. Without a material, pictures A, B, A get the places 0, 1, 0; a fifth different one
    // opens a new group.
    if (!groups.empty() && fits(groups.back())) {
        // A plain fill takes no place, so it fits even into a group whose places are full.
        if (!texture) return CanvasVertex::PlainFill;
        for (int i = 0; i < places; ++i) {
            auto& place = groups.back().textures[i];
            if (!place) place = texture;
            if (place == texture) return static_cast<std::uint8_t>(i);
        }
    }
    Group& group = groups.emplace_back();
    group.firstIndex = static_cast<std::uint32_t>(indices.size());
    group.material = material;
    group.step = step;
    group.maskDepth = maskDepth;
    group.textures[0] = texture;
    return texture ? 0 : CanvasVertex::PlainFill;
}

void CanvasBatch::AddIndex(std::uint32_t index) {
    indices.push_back(index);
    ++groups.back().indexCount;
}

void CanvasBatch::AddTriangles(const std::shared_ptr<Texture>& texture, std::span<const CanvasVertex> corners,
                               std::span<const std::uint32_t> order) {
    AddCorners(texture, corners, order, false);
}

// With moved set, as for letters, position and opacity were applied before; a second time would
// shift and fade them twice.
void CanvasBatch::AddCorners(const std::shared_ptr<Texture>& texture, std::span<const CanvasVertex> corners,
                             std::span<const std::uint32_t> order, bool moved) {
    version = NextVersion();
    const std::uint8_t slot = Slot(texture);
    const auto first = static_cast<std::uint32_t>(vertices.size());
    bool inside = true;
    for (CanvasVertex corner : corners) {
        const bool letter = (corner.texture & CanvasVertex::DistanceField) != 0 && texture != nullptr;
        corner.texture = slot;
        if (letter) corner.texture |= CanvasVertex::DistanceField;
        if (texture && texture->IsTarget()) corner.texture |= CanvasVertex::Premultiplied;
        corner.saturation = isGrey ? 0 : saturation;
        if (!moved) {
            corner.position = Vector3(transform * Vector4(corner.position, 1));
            corner.color.a = static_cast<std::uint8_t>(static_cast<float>(corner.color.a) * opacity + 0.5f);
        }
        // The planes were transformed by PushClip, so they are compared with the transformed
        // corner. The clip area is convex: if all corners lie inside, so do the triangles between
        // them.
        for (const Plane& side : clip)
            inside = inside && glm::dot(side.normal, corner.position) + side.distance >= 0;
        vertices.push_back(corner);
    }
    if (inside) {
        for (const auto index : order) AddIndex(first + index);
        return;
    }
    // The uncut corners leave the list again and are kept aside, because AddClipped appends its
    // own.
    thread_local std::vector<CanvasVertex> whole;
    whole.assign(vertices.begin() + first, vertices.end());
    vertices.resize(first);
    for (std::size_t i = 0; i + 2 < order.size(); i += 3)
        AddClipped(whole[order[i]], whole[order[i + 1]], whole[order[i + 2]]);
}

// Cuts the triangle at one side after the other; what is left is a convex shape.
void CanvasBatch::AddClipped(const CanvasVertex& a, const CanvasVertex& b, const CanvasVertex& c) {
    thread_local std::vector<CanvasVertex> shape, rest;
    shape = {a, b, c};
    for (const Plane& side : clip) {
        rest.clear();
        for (std::size_t i = 0; i < shape.size(); ++i) {
            const CanvasVertex &from = shape[i], &to = shape[(i + 1) % shape.size()];
            const float before = glm::dot(side.normal, from.position) + side.distance;
            const float after = glm::dot(side.normal, to.position) + side.distance;
            if (before >= 0) rest.push_back(from);
            // The signed distances give the crossing: 3 before and -1 after cut at 3 / 4 of the
            // edge. As one is negative and the other isn't, the divisor can't be 0.
            if ((before >= 0) != (after >= 0)) rest.push_back(Between(from, to, before / (before - after)));
        }
        shape.swap(rest);
        if (shape.size() < 3) return;
    }
    const auto first = static_cast<std::uint32_t>(vertices.size());
    vertices.insert(vertices.end(), shape.begin(), shape.end());
    // A fan around the first corner: five corners give 0-1-2, 0-2-3 and 0-3-4.
    for (std::uint32_t i = 2; i < shape.size(); ++i) {
        AddIndex(first);
        AddIndex(first + i - 1);
        AddIndex(first + i);
    }
}

void CanvasBatch::AddQuad(const std::shared_ptr<Texture>& texture, const Vector3 (&corners)[4],
                          const Vector2& uvMin, const Vector2& uvMax, Color32 color) {
    const CanvasVertex quad[] = {{.position = corners[0], .uv = uvMin, .color = color},
                                 {.position = corners[1], .uv = {uvMin.x, uvMax.y}, .color = color},
                                 {.position = corners[2], .uv = uvMax, .color = color},
                                 {.position = corners[3], .uv = {uvMax.x, uvMin.y}, .color = color}};
    AddTriangles(texture, quad, QuadOrder);
}

void CanvasBatch::AddSprite(const Sprite& sprite, const Rect& rect, Color32 color, float borderScale) {
    const Vector2 low = rect.Min(), high = rect.Max();
    if (high.x <= low.x || high.y <= low.y) return;
    if (!sprite || sprite.border == Vector4(0)) {
        const Vector3 corners[] = {{low, 0}, {low.x, high.y, 0}, {high, 0}, {high.x, low.y, 0}};
        AddQuad(sprite.texture, corners, sprite ? sprite.UvMin() : Vector2(0),
                sprite ? sprite.UvMax() : Vector2(1), color);
        return;
    }
    // Borders that don't fit shrink together, so that a narrow panel keeps its round ends.
    const Vector4 border = sprite.border * borderScale / sprite.pixelsPerUnit;
    // One factor serves both directions, so corners keep their proportions. Borders of 20 and 20
    // in a width of 30 give 0.75, so 15 each, and the middle has no width.
    const float shrink = std::min({1.0f, (high.x - low.x) / std::max(border.x + border.z, 1e-6f),
                                   (high.y - low.y) / std::max(border.y + border.w, 1e-6f)});
    const Vector2 size = sprite.texture->Size(), uvMin = sprite.UvMin(), uvMax = sprite.UvMax();
    const float xs[] = {low.x, low.x + border.x * shrink, high.x - border.z * shrink, high.x};
    const float ys[] = {low.y, low.y + border.y * shrink, high.y - border.w * shrink, high.y};
    // The picture's borders stay whole here even when the drawn ones shrink, so corners are
    // squeezed, not cropped.
    const float us[] = {uvMin.x, uvMin.x + sprite.border.x / size.x, uvMax.x - sprite.border.z / size.x,
                        uvMax.x};
    const float vs[] = {uvMin.y, uvMin.y + sprite.border.y / size.y, uvMax.y - sprite.border.w / size.y,
                        uvMax.y};
    CanvasVertex corners[16];
    std::uint32_t order[54];
    int count = 0;
    // A grid of four by four corners, row by row from the bottom. Nine of them start a cell of two
    // triangles, which fills the 54 places; the last column and row have no neighbour to span to.
    for (std::uint32_t i = 0; i < 16; ++i) {
        const std::uint32_t x = i % 4, y = i / 4;
        corners[i] = {.position = {xs[x], ys[y], 0}, .uv = {us[x], vs[y]}, .color = color};
        if (x == 3 || y == 3) continue;
        for (const std::uint32_t step : {0u, 4u, 5u, 0u, 5u, 1u}) order[count++] = i + step;
    }
    AddTriangles(sprite.texture, corners, order);
}

// Transform and opacity are applied here, at collection. Material, grey, clips and mask step are
// those in force when DrawLetters runs, so change them only after it.
void CanvasBatch::AddLetter(const Font& font, char32_t letter, const Vector3& origin, const Vector3& right,
                            const Vector3& up, const TextStyle& style) {
    const Glyph& glyph = font.GetGlyph(letter);
    if (!glyph.texture) return;
    auto add = [&](std::vector<Letter>& layer, const Color& color, const Vector2& offset, float dilate,
                   float softness, const std::array<Color, 4>& gradient = EvenColors) {
        if (color.a <= 0) return;
        const Vector2 low = glyph.quad.Min() + offset, high = glyph.quad.Max() + offset;
        const Vector2 places[] = {low, {low.x, high.y}, high, {high.x, low.y}};
        const Vector2 uvs[] = {
            glyph.uvMin, {glyph.uvMin.x, glyph.uvMax.y}, glyph.uvMax, {glyph.uvMax.x, glyph.uvMin.y}};
        Letter& entry = layer.emplace_back();
        entry.texture = glyph.texture;
        for (int i = 0; i < 4; ++i) {
            CanvasVertex& corner = entry.corners[i];
            corner.position =
                Vector3(transform * Vector4(origin + right * places[i].x + up * places[i].y, 1));
            corner.uv = uvs[i];
            corner.color = color.WithAlpha(color.a * opacity) * gradient[static_cast<std::size_t>(i)];
            corner.texture = CanvasVertex::DistanceField;
            corner.dilate = ToByte(0.5f + dilate / 2);
            corner.softness = ToByte(softness);
        }
    };
    const float outline = style.dilate + style.outlineWidth / GlyphRim;
    add(letters[0], style.underlayColor, style.underlayOffset,
        std::max(outline, style.dilate + style.underlayDilate), style.underlaySoftness);
    if (style.outlineWidth > 0) add(letters[1], style.outlineColor, {0, 0}, outline, 0);
    add(letters[2], style.color, {0, 0}, style.dilate, 0, style.gradient);
}

void CanvasBatch::DrawLetters() {
    // Layer by layer, so a letter's shadow can't fall over the face of its neighbour.
    for (auto& layer : letters) {
        for (const Letter& letter : layer) AddCorners(letter.texture, letter.corners, QuadOrder, true);
        layer.clear();
    }
}

float CanvasBatch::AddText(const Font& font, std::string_view text, const Vector2& origin, float size,
                           const TextStyle& style) {
    float x = 0;
    char32_t last = 0;
    while (!text.empty()) {
        const char32_t letter = TakeCharacter(text);
        // Kerning moves the pen before the letter is placed, the advance after it; last is 0
        // before the first letter, which has no pair.
        if (last) x += font.Kerning(last, letter) * size;
        AddLetter(font, letter, {origin.x + x, origin.y, 0}, Right * size, Up * size, style);
        x += font.Advance(letter) * size;
        last = letter;
    }
    DrawLetters();
    return x;
}

void CanvasBatch::PushClip(const Vector3 (&corners)[4]) {
    Vector3 moved[4];
    for (int i = 0; i < 4; ++i) moved[i] = Vector3(transform * Vector4(corners[i], 1));
    // Both the facing and the edges follow the moved corners, so the normals point inwards for
    // either direction of turning, even after a mirroring transform.
    const Vector3 facing = glm::cross(moved[1] - moved[0], moved[3] - moved[0]);
    for (int i = 0; i < 4; ++i) {
        const Vector3 inward = glm::cross(facing, moved[(i + 1) % 4] - moved[i]);
        const float length = glm::length(inward);
        // A shape without area shows nothing.
        clip.push_back(length > 0 ? Plane::Through(moved[i], inward / length) : Plane{{0, 0, 0}, -1});
    }
}

void CanvasBatch::PushClip(const Rect& rect) {
    const Vector2 low = rect.Min(), high = rect.Max();
    PushClip({{low, 0}, {low.x, high.y, 0}, {high, 0}, {high.x, low.y, 0}});
}

bool CanvasBatch::IsCutOff(const Rect& rect) const {
    if (clip.empty()) return false;
    const Vector2 low = rect.Min(), high = rect.Max();
    Vector3 corners[] = {{low, 0}, {low.x, high.y, 0}, {high, 0}, {high.x, low.y, 0}};
    for (Vector3& corner : corners) corner = Vector3(transform * Vector4(corner, 1));
    // True only if all corners lie behind the same side. A rectangle outside past a corner of the
    // clip may answer false; AddClipped then still removes it.
    return std::ranges::any_of(clip, [&](const Plane& side) {
        return std::ranges::all_of(corners, [&](const Vector3& corner) {
            return glm::dot(side.normal, corner) + side.distance < 0;
        });
    });
}

void CanvasBatch::PopClip() {
    if (clip.empty()) throw StateError("PopClip without PushClip");
    clip.resize(clip.size() - 4);
}

void CanvasBatch::BeginMask() {
    if (step != MaskStep::None) throw StateError("A mask's shape can't hold another mask");
    if (maskDepth == 255) throw StateError("Too many masks within each other");
    step = MaskStep::Raise;
    // The end is filled in by EndMask. Since the step is part of what Slot compares, the shape
    // starts a group of its own and the range holds nothing else.
    masks.push_back({groups.size(), groups.size()});
}

void CanvasBatch::EndMask() {
    if (step != MaskStep::Raise) throw StateError("EndMask without BeginMask");
    step = MaskStep::None;
    masks.back().groupEnd = groups.size();
    // Raised after the shape: the outermost shape's groups carry depth 0, what it cuts carries 1.
    ++maskDepth;
}

void CanvasBatch::PopMask() {
    if (masks.empty() || step != MaskStep::None) throw StateError("PopMask without a mask");
    const MaskShape shape = masks.back();
    masks.pop_back();
    // Drawing the shape again takes its mark away.
    for (std::size_t i = shape.firstGroup; i < shape.groupEnd; ++i) {
        // A copy, as push_back may move the list. It points at the same indices, so the shape
        // costs no new corners, and its depth is the content's, one above that of the raising
        // group.
        Group group = groups[i];
        group.step = MaskStep::Lower;
        group.maskDepth = maskDepth;
        groups.push_back(group);
    }
    --maskDepth;
}

}  // namespace Velmora
