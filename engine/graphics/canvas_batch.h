#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/graphics/bitmap.h"
#include "engine/graphics/texture.h"
#include "engine/maths/shapes.h"

namespace Velmora {

class Description;
class Font;
class Material;

// One corner of something in the interface. CanvasBatch fills in the texture.
struct CanvasVertex {
    static constexpr std::uint8_t Premultiplied = 32, PlainFill = 64, DistanceField = 128;

    Vector3 position{0, 0, 0};
    Vector2 uv{0, 0};
    Color32 color;
    std::uint8_t texture = PlainFill;  // which of the group's textures; more by DistanceField for letters
    std::uint8_t dilate = 128;         // letters: 128 as drawn, more is fatter
    std::uint8_t softness = 0;         // letters: blur of the edge
    std::uint8_t saturation = 255;     // 0 is grey
};

// How letters are drawn: the face, and behind it an outline and a shadow (underlay) where they have opacity.
struct TextStyle {
    Color color = White;
    // Multiplied with it in each letter's corners: bottom left, top left, top right, bottom right.
    std::array<Color, 4> gradient{White, White, White, White};
    float dilate = 0;  // -1 to 1: thinner or fatter letters
    Color outlineColor = Clear;
    float outlineWidth = 0;  // in units of the font size, up to GlyphRim
    Color underlayColor = Clear;
    Vector2 underlayOffset{0, 0};  // in units of the font size
    float underlaySoftness = 0;    // 0 to 1
    float underlayDilate = 0;

    static void Describe(Description& letters);
};

// Triangles of the interface in the order in which they are drawn. Neighbours are merged: a run of pictures
// and texts is one draw call as long as it uses at most four textures and no special material. Build it once
// and keep it while nothing changes.
//
// The interface shader "Interface" is built in: materials whose shader is that one and that differ only in
// "_Saturation" merge as well.
class CanvasBatch {
public:
    static constexpr int TexturesPerGroup = 4;

    void Clear();
    bool IsEmpty() const { return indices.empty(); }

    // What follows is drawn with this material; none is the plain interface shader.
    void SetMaterial(std::shared_ptr<const Material> material);
    void SetOpacity(float value) { opacity = value; }               // multiplies all colours that follow
    void SetGrey(bool value) { isGrey = value; }                    // takes the colours of what follows
    void SetTransform(const Matrix4& value) { transform = value; }  // moves all places that follow, clips too

    void AddTriangles(const std::shared_ptr<Texture>& texture, std::span<const CanvasVertex> corners,
                      std::span<const std::uint32_t> order);
    // Corners: bottom left, top left, top right, bottom right.
    void AddQuad(const std::shared_ptr<Texture>& texture, const Vector3 (&corners)[4], const Vector2& uvMin,
                 const Vector2& uvMax, Color32 color);
    // A sprite, or a plain fill without one, in an upright rectangle of the canvas; its border keeps its size
    // times borderScale.
    void AddSprite(const Sprite& sprite, const Rect& rect, Color32 color = {}, float borderScale = 1);
    void AddRect(const Rect& rect, Color32 color) { AddSprite({}, rect, color); }

    // Letters are collected with AddLetter, so that outlines and shadows lie behind all of them, then drawn.
    // Origin on the base line; right and up are the directions of writing, as long as the font size.
    void AddLetter(const Font& font, char32_t letter, const Vector3& origin, const Vector3& right,
                   const Vector3& up, const TextStyle& style);
    void DrawLetters();
    // One line from a point on its base line. Answers its width.
    float AddText(const Font& font, std::string_view text, const Vector2& origin, float size,
                  const TextStyle& style = {});

    // What follows is cut off at the four sides of this shape, until PopClip. Clips add up, and cost no draw
    // call.
    void PushClip(const Vector3 (&corners)[4]);
    void PushClip(const Rect& rect);
    void PopClip();
    bool IsCutOff(const Rect& rect) const;  // nothing of it would be seen

    // Cuts by a picture's opacity. Between BeginMask and EndMask stands the shape, then what it cuts, then
    // PopMask. At most 255 lie within each other.
    void BeginMask();
    void EndMask();
    void PopMask();

    // For the renderer.
    enum class MaskStep : std::uint8_t { None, Raise, Lower };
    struct Group {
        std::uint32_t firstIndex = 0, indexCount = 0;
        std::shared_ptr<Texture> textures[TexturesPerGroup];
        std::shared_ptr<const Material> material;
        MaskStep step = MaskStep::None;
        std::uint8_t maskDepth = 0;
    };
    const std::vector<CanvasVertex>& Vertices() const { return vertices; }
    const std::vector<std::uint32_t>& Indices() const { return indices; }
    const std::vector<Group>& Groups() const { return groups; }
    std::uint64_t Version() const { return version; }  // no two contents of a run share one

    // True once a material whose saturation went into the corners was written to: build the batch again.
    bool IsStale() const;

private:
    struct Letter {
        std::shared_ptr<Texture> texture;
        CanvasVertex corners[4];
    };
    struct MaskShape {
        std::size_t firstGroup, groupEnd;
    };
    struct FoldedMaterial {
        std::shared_ptr<const Material> material;
        std::uint32_t version;
    };
    std::uint8_t Slot(const std::shared_ptr<Texture>& texture);
    void AddCorners(const std::shared_ptr<Texture>& texture, std::span<const CanvasVertex> corners,
                    std::span<const std::uint32_t> order, bool moved);
    void AddClipped(const CanvasVertex& a, const CanvasVertex& b, const CanvasVertex& c);
    void AddIndex(std::uint32_t index);

    std::vector<CanvasVertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Group> groups;
    std::vector<Letter> letters[3];  // underlays, outlines, faces
    std::vector<Plane> clip;         // four for each PushClip
    std::vector<FoldedMaterial> folded;
    std::vector<MaskShape> masks;
    std::shared_ptr<const Material> material;
    std::uint8_t saturation = 255;
    float opacity = 1;
    bool isGrey = false;
    Matrix4 transform{1};
    MaskStep step = MaskStep::None;
    std::uint8_t maskDepth = 0;
    std::uint64_t version = 0;
};

}  // namespace Velmora
