#include "ui/views/greyout_layer.h"

#include "engine/app/application.h"
#include "ui/views/rect_extensions.h"

namespace Velmora {

namespace {

constexpr float InvisibleAlpha = 0.05f;
constexpr float PassesTouchesAlpha = 0.3f;  // while it fades out

}  // namespace

GreyoutLayer& GreyoutLayer::AddTo(SceneObject& object) {
    GreyoutLayer& greyout = object.Add<GreyoutLayer>();
    greyout.image = &object.Add<Image>();
    greyout.image->SetColor(Color{0, 0, 0, 0});
    greyout.DisableGreyout();
    return greyout;
}

void GreyoutLayer::SetAlpha(float value) {
    alpha = value;
    if (target > 0) image->SetOpacity(target = alpha);
}

void GreyoutLayer::ShowBelow(SceneObject& view) {
    Object().SetParent(view.Parent(), false);
    Object().SetLastSibling();
    Object().SetSiblingIndex(view.SiblingIndex());
    Reset(*Object().GetRect(), AnchorModes::Stretch);
    target = alpha;
    image->SetTouchTarget(true);
    Object().SetActive(true);
    SetEnabled(true);
}

void GreyoutLayer::FadeOut() {
    target = 0;
    SetEnabled(true);
}

void GreyoutLayer::DisableGreyout() {
    image->SetOpacity(target = 0);
    Object().SetActive(false);
}

void GreyoutLayer::OnUpdate() {
    const float step = FADE_RATE * static_cast<float>(Application::Current().GetClock().DeltaTime());
    const float now = image->Opacity();
    if (now == target) {
        SetEnabled(false);
        Object().SetActive(now > InvisibleAlpha);
        return;
    }
    image->SetOpacity(now < target ? std::min(now + step, target) : std::max(now - step, target));
    if (now > target && image->Opacity() <= PassesTouchesAlpha) image->SetTouchTarget(false);
}

}  // namespace Velmora
