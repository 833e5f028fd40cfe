#include "ui/transitions/still_image.h"

#include "engine/assets/template.h"
#include "engine/rendering/display.h"
#include "engine/scene/world.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

namespace {

// Lets a camera see what the main one sees, for as long as it is kept. Empty without a main camera.
Ref<Camera> PhotographMainView(const std::shared_ptr<Texture>& target) {
    const Ref<Camera> main = Camera::Main();
    if (!main) return nullptr;
    const Ref<Camera> eye = &Application::Current().GetWorld().Create("ScreenshotCamera").Add<Camera>();
    eye->CopySettingsFrom(*main);
    eye->settings.target = target;
    eye->GetTransform().SetPosition(main->GetTransform().Position());
    eye->GetTransform().SetRotation(main->GetTransform().Rotation());
    return eye;
}

}  // namespace

void StillImage::OnEnabled() {
    TextureImage::OnEnabled();
    SetTexture(nullptr);
    constexpr float Share = 0.25f;  // of the screen's pixels, each way
    Application& application = Application::Current();
    const Vector2Int size(glm::max(application.Get<Display>().Size() * Share, Vector2(1)));
    const auto sharp = Texture::Target("SharpStill", size.x, size.y),
               blurred = Texture::Target("Still", size.x, size.y);
    eye = PhotographMainView(sharp);
    if (!eye) return;
    shownLens = &lens->Instantiate({0, -9000, 0}, NoRotation);  // out of every other camera's sight
    application.GetWorld().Keep(*shownLens);  // it goes with this image, not with some scene
    const Ref<Camera> camera = shownLens->GetBelow<Camera>();
    camera->settings.target = blurred;
    camera->settings.depth = eye->settings.depth + 1;  // it needs the sharp picture
    shownLens->GetBelow<TextureImage>()->SetTexture(sharp);
    SetTexture(blurred);
    timesDrawn = 0;
    drawing = application.Get<Display>().collecting.Add(this, [this](RenderList&) { ++timesDrawn; });
}

void StillImage::OnDisabled() {
    TextureImage::OnDisabled();
    PutAway();
    SetTexture(nullptr);
}

// After one picture more than is needed, since a canvas that comes late in a frame is drawn in the next.
void StillImage::OnUpdate() {
    if (eye && timesDrawn > 1) PutAway();
}

void StillImage::PutAway() {
    if (drawing) Application::Current().Get<Display>().collecting.Remove(std::exchange(drawing, 0));
    if (eye) eye->Object().Destroy();
    if (shownLens) shownLens->Destroy();
    eye = nullptr;
    shownLens = nullptr;
}

void StillImage::Paint(CanvasBatch& batch, const Color& color) {
    if (GetTexture()) TextureImage::Paint(batch, color);
}

void StillImage::Describe(Description& image) {
    TextureImage::Describe(image);
    image.Add<&StillImage::lens>();
}

}  // namespace Velmora
