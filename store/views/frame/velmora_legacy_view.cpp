/*
 * Hosts a store screen inside a view of the game and passes the view's life on to it. Initialize
 * hands the controller its connector and data before it starts the screen. Completion is reported
 * separately, when the input blocker arrives. Calls from the screen come back through the
 * connector, which closes the view.
 */
#include "store/views/frame/velmora_legacy_view.h"

#include "core/loading/loading_messages.h"
#include "engine/scene/field_kinds.h"
#include "messages/input_blocking.h"
#include "services/audio/audio_service.h"
#include "ui/back_button/ui_message_utils.h"

namespace Velmora {

namespace {

class VelmoraBaseViewConnector : public BaseViewConnector {
public:
    explicit VelmoraBaseViewConnector(VelmoraLegacyView& view) : legacyView(&view) {}
    void CloseView() override {
        // The controller shares ownership of the connector, so a close may come when the reference
        // is empty; it then does nothing. GetTransform has no such answer and needs the view.
        if (legacyView) legacyView->CloseView();
    }
    Transform& GetTransform() override { return legacyView->GetTransform(); }

private:
    Ref<VelmoraLegacyView> legacyView;
};

}  // namespace

void VelmoraLegacyView::Describe(Description& view) {
    using Self = VelmoraLegacyView;
    view.Add<&Self::openAudioEvent, &Self::bridgeViewController>();
}

void VelmoraLegacyView::SetupCommunicatorCallback() {
    // No state of the game holds this view, so none would take it away with the city.
    On<GameLoadingChangeContextNotice>([this] { Close(); });
    On<GetInputBlockerProxyResponse>([this](const GetInputBlockerProxyResponse& response) {
        inputBlocker = response.proxy;
        // The callback is taken out before it runs, so a second response replaces the proxy but
        // does not complete again.
        if (const auto complete = std::exchange(onBlockerReceived, {})) complete();
    });
}

void VelmoraLegacyView::Initialize(ViewActionComplete onInitializationComplete) {
    // Stored before the request goes out, so that an answer arriving during Send finds it.
    onBlockerReceived = std::move(onInitializationComplete);
    Send(GetInputBlockerProxyRequest{});

    bridgeViewController->SetConnector(std::make_shared<VelmoraBaseViewConnector>(*this));
    bridgeViewController->SetViewData(viewData.bridgeViewData);
    bridgeViewController->OnViewInitialize();
}

void VelmoraLegacyView::TransitionIn() {
    if (inputBlocker) inputBlocker->Unblock();
    CeremonyInputBlockerProxy::DeactivateBlocker();
    if (!openAudioEvent.empty()) AudioService::Post(openAudioEvent);
    bridgeViewController->OnTransitionIn();
}

void VelmoraLegacyView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    // During a tutorial the back button asks to close the app and leaves the screen alone.
    if (isTutorialRunning)
        UIMessageUtils::SendCloseAppRequest();
    else
        bridgeViewController->OnAndroidBackButtonPressed();
}

void VelmoraLegacyView::OnDestroyed() {
    if (bridgeViewController) bridgeViewController->OnDestroyView();
}

}  // namespace Velmora
