#include "art/portraits/portrait.h"

#include "engine/app/application.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/rendering/display.h"

namespace Velmora {

namespace {

Sprite SpriteOf(std::string name, const std::function<Bitmap()>& draw) {
    const bool isSeen = Application::Current().Get<Display>().GetWindow().Kind() != WindowKind::None;
    return Sprite::Whole(std::make_shared<Texture>(std::move(name), isSeen ? draw() : Bitmap(1, 1)));
}

CameraView CameraFor(const Mesh& model, const Vector2& angle) {
    constexpr float Margin = 1.03f;
    const Quaternion rotation = FromEuler({angle, 0}), toCamera = glm::inverse(rotation);
    Vector3 low(std::numeric_limits<float>::max()), high = -low;
    for (const Vertex& vertex : model.Vertices()) {
        low = glm::min(low, toCamera * vertex.position);
        high = glm::max(high, toCamera * vertex.position);
    }
    const Vector3 size = high - low;
    const float half = std::max(size.x, size.y) / 2 * Margin;
    return {.position = rotation * Vector3(Vector2(low + high) / 2.0f, low.z - 1),
            .rotation = rotation,
            .orthographic = true,
            .orthographicSize = half,
            .farPlane = size.z + 2,
            .screenSize = Vector2(PortraitPixels),
            .target = Texture::Target("Portrait", PortraitPixels, PortraitPixels),
            .clearColor = {0, 0, 0, 0}};
}

// A camera's picture has its colours multiplied by their opacity; a sprite hasn't. Clear pixels get a dark
// colour, which shows as a fine edge when the sprite is drawn small.
void SeparateOpacity(Bitmap& picture) {
    for (Color32& pixel : picture.Pixels()) {
        const Color color = pixel;
        pixel = pixel.a == 0 ? Color32(70, 60, 90, 0)
                             : Color32(Color{color.r / color.a, color.g / color.a, color.b / color.a, color.a});
    }
}

}  // namespace

Sprite DrawPortrait(std::string name, const std::function<std::shared_ptr<Mesh>()>& makeModel, const Vector2& angle) {
    return SpriteOf(std::move(name), [&] {
        const std::shared_ptr<Mesh> model = makeModel();
        const Material material("Standard");
        const CameraView camera = CameraFor(*model, angle);
        RenderList list;
        list.Add(DrawItem{.mesh = model.get(), .material = &material});

        // Neither the city's light nor its modes belong in a picture that is kept.
        Renderer& renderer = Application::Current().Get<Display>().GetRenderer();
        const RenderState before = std::exchange(renderer.State(), {.settings = renderer.settings});
        renderer.lighting.ambientIntensity = 1.15f;
        renderer.lighting.shadowStrength = 0.5f;
        renderer.Render({camera}, list);
        renderer.State() = before;

        Bitmap picture = renderer.ReadTarget(*camera.target);
        SeparateOpacity(picture);
        return picture;
    });
}

Sprite DrawLargeIcon(std::string name) {
    return SpriteOf(name, [&] { return IconSheet::Draw(name, PortraitPixels); });
}

}  // namespace Velmora
