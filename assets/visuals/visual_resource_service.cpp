/*
 * Passes messages on to the valid providers of visual resources. A request reaches those that its
 * message allows, while loading notices drive them all: a change of context cancels requests, the
 * prerequisite notice resumes them, finalizing locks loading and the finished notice unlocks it.
 * Settings are asked for on waking and kept for providers that register later.
 */
#include "assets/visuals/visual_resource_service.h"

namespace Velmora {

void VisualResourceService::OnAwake() {
    Base::OnAwake();
    Send(RequestSegmentedSettings{});
}

template <class TMessage>
void VisualResourceService::OnEach(void (VisualResourceServiceProvider::*operation)()) {
    On<TMessage>([this, operation] {
        for (auto& provider : this->GetAllValidProviders()) (provider.*operation)();
    });
}

void VisualResourceService::SetupCommunicatorCallback() {
    Base::SetupCommunicatorCallback();
    On(&VisualResourceService::OnVisualResourceMessage);
    On(&VisualResourceService::OnSegmentedSettings);
    OnAny<GameLoadingNeedRestart, GameLoadingChangeContextNotice>([this] { CancelRequests(); });
    OnEach<GameLoadingPrerequisiteNotice>(&VisualResourceServiceProvider::ResumePendingRequests);
    OnEach<GameLoadingFinalizeNotice>(&VisualResourceServiceProvider::LockLoading);
    OnEach<GameLoadingFinishedNotice>(&VisualResourceServiceProvider::UnlockLoading);
}

void VisualResourceService::OnRegister(VisualResourceServiceProvider& provider) {
    Base::OnRegister(provider);
    // The response may not have arrived yet; OnSegmentedSettings then hands the settings on to the
    // registered providers.
    provider.SetSegmentedSettings(settings);
}

void VisualResourceService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
    CancelRequests();
    Base::OnRestartNotice(notice);
}

void VisualResourceService::OnVisualResourceMessage(const VisualResourceDirectMessage& message) {
    for (auto& provider : GetAllValidProviders())
        if (message.AllowTransfer(provider)) provider.OnVisualResourceMessage(message);
}

void VisualResourceService::OnSegmentedSettings(const SegmentedSettingsResponse& response) {
    settings = response.settings;
    for (auto& provider : GetAllValidProviders()) provider.SetSegmentedSettings(settings);
}

void VisualResourceService::CancelRequests() {
    for (auto& provider : GetAllValidProviders()) {
        // Clearing alone would let new requests start at once; paused, they wait for
        // GameLoadingPrerequisiteNotice.
        provider.PausePendingRequests();
        provider.ClearPending();
    }
}

}  // namespace Velmora
