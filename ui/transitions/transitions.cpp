#include "ui/transitions/transitions.h"

#include "engine/rendering/display.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "ui/transitions/still_image.h"

namespace Velmora {

void ScreenshotBlurTransition::OnCreated() {
    SimpleAnimatorTransition::OnCreated();
    Application& application = Application::Current();
    const Vector2Int size(application.Get<Display>().Size());
    const auto still = Texture::Target("Screenshot", size.x, size.y);
    TextureImage& image = *Object().Get<TextureImage>();
    image.SetTexture(still);
    image.GetRect().SetAnchor(UiAnchor::Fill);
    image.GetRect().SetSizeDelta({0, 0});

    screenshotCamera = PhotographMainView(still);
    screenshotFrame = application.GetClock().FrameCount();
}

void ScreenshotBlurTransition::OnUpdate() {
    if (Application::Current().GetClock().FrameCount() > screenshotFrame) RemoveCamera();
}

void ScreenshotBlurTransition::RemoveCamera() {
    if (screenshotCamera) screenshotCamera->Object().Destroy();
}

void TransitionStateExitRelay::OnStateExited(Animator& animator) {
    if (const auto transition = animator.Object().Get<SimpleAnimatorTransition>())
        transition->OnTransitionAnimationComplete();
}

}  // namespace Velmora
