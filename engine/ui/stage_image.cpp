#include "engine/ui/stage_image.h"

#include "engine/assets/template.h"
#include "engine/rendering/camera.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

namespace {

// Each stage has a place of its own, beyond the sight of all other cameras.
struct StagePlaces {
    std::vector<Ref<SceneObject>> taken;
};

}  // namespace

void StageImage::OnEnabled() {
    TextureImage::OnEnabled();
    if (!stage) return;
    auto& taken = Application::Current().Get<StagePlaces>().taken;
    const std::size_t place = std::ranges::find(taken, nullptr) - taken.begin();
    if (place == taken.size()) taken.emplace_back();
    shown = &stage->Instantiate({static_cast<float>(place) * 200, -5000, 0}, NoRotation);
    Application::Current().GetWorld().Keep(*shown);  // it goes with this image, not with some scene
    taken[place] = shown;
    OnUpdate();
}

void StageImage::OnDisabled() {
    TextureImage::OnDisabled();
    if (shown) shown->Destroy();
    shown = nullptr;
}

void StageImage::OnUpdate() {
    const Canvas* canvas = GetRect().GetCanvas();
    const Ref<Camera> camera = shown ? shown->GetBelow<Camera>() : nullptr;
    if (!camera || !canvas) return;
    // As fine as the screen.
    const Vector2 size = glm::max(glm::ceil(GetRect().Size() * canvas->Scale()), Vector2(1));
    if (!GetTexture() || GetTexture()->Size() != size)
        SetTexture(Texture::Target(Object().Name(), static_cast<int>(size.x), static_cast<int>(size.y)));
    camera->settings.target = GetTexture();
}

void StageImage::Describe(Description& image) {
    TextureImage::Describe(image);
    image.Add<&StageImage::stage>();
}

}  // namespace Velmora
