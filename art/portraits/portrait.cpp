/*
 * Turns models and icons into square sprites. The caller gets its sprite at once, over a texture
 * that is filled in later, and without a display it stays a single clear pixel. A model's picture
 * is made in two steps: a camera fitted to the mesh renders it and the pixels are read back, then
 * they are reworked into a sticker with a dark edge. The large pixel buffer goes from the second
 * step back to the first through one shared, locked spare.
 */
#include "art/portraits/portrait.h"

#include "engine/app/application.h"
#include "engine/graphics/background_painter.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"
#include "engine/rendering/display.h"

namespace Velmora {

namespace {

bool IsSeen() {
    return Application::Current().Get<Display>().IsSeen();
}

std::shared_ptr<Texture> MakeTexture(std::string name) {
    return std::make_shared<Texture>(
        std::move(name), IsSeen() ? UnpaintedSquare(PortraitPixels) : Bitmap(1, 1, {255, 255, 255, 0}));
}

CameraView CameraFor(const Mesh& model, const Vector2& angle) {
    constexpr float Margin = 1.05f;
    const Quaternion rotation = FromEuler({angle, 0}), toCamera = glm::inverse(rotation);
    // Starts inside out, so the first vertex sets both corners. They are measured along the
    // camera's own axes, which makes the fit right for any angle.
    Vector3 low(std::numeric_limits<float>::max()), high = -low;
    for (const Vertex& vertex : model.Vertices()) {
        low = glm::min(low, toCamera * vertex.position);
        high = glm::max(high, toCamera * vertex.position);
    }
    const Vector3 size = high - low;
    // The larger side decides, as the picture is square. A model 2 wide and 3 high gives 1.5 *
    // 1.05 = 1.575.
    const float half = std::max(size.x, size.y) / 2 * Margin;
    // The camera stands one unit before the nearest vertex. The farthest is then at size.z + 1,
    // one unit short of the far plane.
    return {.position = rotation * Vector3(Vector2(low + high) / 2.0f, low.z - 1),
            .rotation = rotation,
            .orthographic = true,
            .orthographicSize = half,
            .farPlane = size.z + 2,
            .screenSize = Vector2(PortraitPixels),
            .target = Texture::Target("Portrait", PortraitPixels, PortraitPixels),
            .clearColor = {0, 0, 0, 0}};
}

// Keeps the memory of one picture for the next. Both threads use it.
class SparePicture {
public:
    static SparePicture& Shared() {
        // Never deleted, so a thread still at work when the program ends doesn't find it gone.
        static SparePicture& shared = *new SparePicture();
        return shared;
    }
    Bitmap Take() {
        const std::lock_guard guard(lock);
        // Leaves an empty bitmap behind, so two takers never share one buffer.
        return std::exchange(picture, {});
    }
    void Give(Bitmap used) {
        const std::lock_guard guard(lock);
        picture = std::move(used);
    }

private:
    std::mutex lock;
    Bitmap picture;
};

Bitmap PictureOf(const Mesh& model, const Vector2& angle) {
    const Material material("Standard");
    const CameraView camera = CameraFor(model, angle);
    RenderList list;
    list.Add(DrawItem{.mesh = &model, .material = &material});

    // Neither the city's light nor its modes belong in a picture that is kept.
    Renderer& renderer = Application::Current().Get<Display>().GetRenderer();
    // The renderer is shared with the game, so its state is set aside here and has to be put back
    // after the render.
    const RenderState before = std::exchange(renderer.State(), {.settings = renderer.settings});
    renderer.lighting.ambientIntensity = 1.15f;
    renderer.lighting.shadowStrength = 0.5f;
    renderer.Render({camera}, list);
    renderer.State() = before;
    return renderer.ReadTarget(*camera.target, SparePicture::Shared().Take());
}

// The largest opacity on a circle around a pixel.
float OpacityAround(const Bitmap& picture, int x, int y) {
    // Every step is 5 pixels long, as 3 * 3 + 4 * 4 = 25, which sets the width of the dark edge.
    static constexpr Vector2Int around[] = {{5, 0},  {4, 3},   {3, 4},   {0, 5},  {-3, 4}, {-4, 3},
                                            {-5, 0}, {-4, -3}, {-3, -4}, {0, -5}, {3, -4}, {4, -3}};
    int most = 0;
    for (const Vector2Int& step : around) {
        const Vector2Int at = glm::clamp(Vector2Int(x, y) + step, 0, PortraitPixels - 1);
        most = std::max<int>(most, picture.At(at.x, at.y).a);
    }
    return static_cast<float>(most) / 255;
}

// Fuller colours and a dark edge, so that it holds its own beside the icons. A camera's picture has its colours
// multiplied by their opacity; a sprite hasn't.
Bitmap AsSticker(const Bitmap& picture) {
    constexpr float Saturation = 1.22f, Brightness = 1.05f;
    const Vector3 edge(Palette::Ink.r, Palette::Ink.g, Palette::Ink.b);
    Bitmap sticker(picture.Width(), picture.Height());
    for (int y = 0; y < picture.Height(); ++y) {
        for (int x = 0; x < picture.Width(); ++x) {
            const Color pixel = picture.At(x, y);
            const Vector3 own(pixel.r, pixel.g, pixel.b), grey(glm::dot(own, {0.3f, 0.59f, 0.11f}));
            // The edge fills only what the pixel leaves open: at opacity 0.25 beside solid ground
            // it adds 0.75. Solid pixels skip the search.
            const float behind = pixel.a < 1 ? OpacityAround(picture, x, y) * (1 - pixel.a) : 0;
            const float opacity = pixel.a + behind;
            const Vector3 color =
                opacity > 0 ? (glm::mix(grey, own, Saturation) * Brightness + edge * behind) / opacity : edge;
            sticker.At(x, y) = Color{color.r, color.g, color.b, opacity};
        }
    }
    return sticker;
}

}  // namespace

Sprite DrawPortrait(std::string name, std::function<std::shared_ptr<Mesh>()> makeModel,
                    const Vector2& angle) {
    const auto texture = MakeTexture(std::move(name));
    if (!IsSeen()) return Sprite::Whole(texture);
    BackgroundPainter::AddPrepared(texture, [makeModel = std::move(makeModel), angle] {
        const std::shared_ptr<Mesh> model = makeModel();
        // The shared pointer lets the inner function be copied, and lets it move the bitmap out
        // although its own captures are const.
        return [picture = std::make_shared<Bitmap>(PictureOf(*model, angle))] {
            Bitmap sticker = AsSticker(*picture);
            SparePicture::Shared().Give(std::move(*picture));
            return sticker;
        };
    });
    return Sprite::Whole(texture);
}

Sprite DrawLargeIcon(std::string name) {
    const auto texture = MakeTexture(name);
    if (IsSeen()) BackgroundPainter::Add(texture, [name] { return IconSheet::Draw(name, PortraitPixels); });
    return Sprite::Whole(texture);
}

}  // namespace Velmora
