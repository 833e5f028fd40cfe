/*
 * Drives the two blockers that lay an image over the screen to catch touches. The gameplay one is
 * enabled and released in one go, and then runs out its countdown in OnUpdate; the ceremony one
 * stays enabled until someone deactivates it.
 */
#include "screens/front_end/blocker_views.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "ui/blocking/input_blocker.h"

namespace Velmora {

void GameplayBlockerView::Describe(Description& view) {
    view.Add<&GameplayBlockerView::inputBlocker>();
}

void GameplayBlockerView::SetupCommunicatorCallback() {
    On<GetGameplayBlockerRequest>([this](const auto& request) { Reply(request, {.blocker = this}); });
    On<KeepGameplayBlockerAlive>(&GameplayBlockerView::KeepAlive);
}

// Each release begins the blocker's countdown anew.
void GameplayBlockerView::KeepAlive() {
    // The pair ends in the released state, so no caller has to release the blocker later: it lets
    // go by itself unless it is kept alive again.
    blocker.SetBlockerState(InputBlocker::Internal, ScreenBlocker::State::Enabled);
    blocker.SetBlockerState(InputBlocker::Internal, ScreenBlocker::State::Disabled);
}

void CeremonyInputBlocker::OnCreated() {
    blocker.Init(Object().Get<Image>());
    // From here on the proxy leads to this component, so its blocker has to be initialised first.
    CeremonyInputBlockerProxy::ProxyInstance() = this;
}

void CeremonyInputBlocker::OnUpdate() {
    // A window whose target has gone would otherwise go on letting touches through.
    inputWindows.RemoveThoseWithoutTarget();
    blocker.UpdateBlockerDisabling();
}

void CeremonyInputBlocker::ActivateBlocker() {
    blocker.SetBlockerState(InputBlocker::Interface, ScreenBlocker::State::Enabled);
}

void CeremonyInputBlocker::DeactivateBlocker() {
    blocker.SetBlockerState(InputBlocker::Interface, ScreenBlocker::State::Disabled);
}

void CeremonyInputBlocker::DeactivateBlockerIfNoActiveCeremony() {
    if (!CeremonyQueueServiceProvider::IsActiveCeremony()) DeactivateBlocker();
}

void CeremonyBlockerView::Describe(Description& view) {
    view.Add<&CeremonyBlockerView::ceremonyInputBlocker>();
}

}  // namespace Velmora
