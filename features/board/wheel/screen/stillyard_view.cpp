/*
 * Swaps the city for the wheel's scene behind a background that fades in and out. On the way in
 * the background becomes opaque, OpenScene builds the scene under it, and then it is switched off.
 * On the way out it returns at full opacity, the scene is torn down beneath it, and
 * CloseStillyardView is broadcast once it has faded. stillyardCanvas doubles as the sign that the
 * scene is open.
 */
#include "features/board/wheel/screen/stillyard_view.h"

#include "engine/animation/movement.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/rendering/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/field_kinds.h"
#include "features/board/wheel/screen/stillyard_canvas.h"
#include "features/board/wheel/screen/stillyard_settings.h"
#include "messages/camera.h"
#include "messages/navigation.h"
#include "ui/back_button/ui_message_utils.h"

namespace Velmora {

namespace {

constexpr float FADE_DELAY = 0.3f;
constexpr float DESTROY_DELAY = 0.1f;  // the city's camera takes a few frames to come back

UniqueId CityCamera() {
    return UniqueId::Create<Tags::CityGameCamera>();
}

}  // namespace

void StillyardView::Describe(Description& view) {
    using Self = StillyardView;
    view.Add<&Self::mainBlueprint, &Self::background, &Self::settings>();
}

void StillyardView::SetupCommunicatorCallback() {
    On<StillyardGameplayResponse>([this](const StillyardGameplayResponse& response) {
        // The answer may arrive after the scene was closed, when there is no canvas to take it.
        if (stillyardCanvas) stillyardCanvas->SetController(response.stillyardController);
    });
    On<ExitStillyard>([this] {
        CloseScene();
        Fade(1, 0, [this] { Broadcast(CloseStillyardView{}); });
    });
}

void StillyardView::TransitionIn() {
    Fade(0, 1, [this] { OpenScene(); });
}

void StillyardView::TransitionOut(ViewActionComplete onOutComplete) {
    // A fade still under way would otherwise open the scene, or report the closing, after the view
    // has gone.
    fade.Kill();
    CloseScene();
    onOutComplete();
}

void StillyardView::OnDestroyed() {
    // Covers a view that goes before the delayed call in CloseScene has destroyed the scene.
    if (instance) instance->Destroy();
}

void StillyardView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    if (stillyardCanvas) stillyardCanvas->OnBackButton();
}

void StillyardView::Fade(float from, float to, std::function<void()> then) {
    background->Object().SetActive(true);
    background->SetOpacity(from);
    fade = GetTweens()
               .To(background, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, to, FADE_DELAY)
               .OnComplete(std::move(then));
}

void StillyardView::OpenScene() {
    Send(DisableCamera{.cameraId = CityCamera()});
    instance = &mainBlueprint->Instantiate();
    stillyardCanvas = instance->GetBelow<StillyardCanvas>();
    // Sent after the canvas is found, because the response is dropped while stillyardCanvas is
    // empty.
    Send(RequestStillyardGameplay{});

    const float distance = settings->canvasPlaneDistance;
    instance->GetBelow<Canvas>()->distance = distance;
    CameraView& camera = instance->GetBelow<Camera>()->settings;
    camera.fieldOfView = settings->cameraFov;
    // With the default distance of 100 and extent of 80 the camera sees from 20 to 180. The floor
    // of 0.1 keeps the planes in front of the camera if the extent exceeds the distance.
    camera.nearPlane = std::max(0.1f, distance - settings->cameraClipExtent);
    camera.farPlane = std::max(0.1f, distance + settings->cameraClipExtent);

    stillyardCanvas->Init();
    background->Object().SetActive(false);
}

void StillyardView::CloseScene() {
    // Makes a second call harmless, as when TransitionOut follows ExitStillyard.
    if (!stillyardCanvas) return;
    stillyardCanvas = nullptr;
    Send(EnableCamera{.cameraId = CityCamera()});
    GetTweens().DelayedCall(this, DESTROY_DELAY, [this] {
        if (instance) instance->Destroy();
    });
}

}  // namespace Velmora
