/*
 * Links a view to the ceremony that plays. Initialize puts a listener on the view's object and
 * announces that the view is ready; ActiveCeremonyStarted then reaches ReceiveCeremony, which
 * drops complete and foreign ceremonies and hands its own to the view's callback.
 */
#include "screens/ceremonies/ceremony_communication.h"

#include "engine/app/application.h"
#include "engine/scene/world.h"

namespace Velmora {

void CeremonyCommunication::SetupCommunicatorCallback() {
    On<ActiveCeremonyStarted>([this](const ActiveCeremonyStarted& started) {
        // A copy: the callback may unregister itself.
        if (const auto callback = onCeremonyReceived) callback(started.ceremony);
    });
}

void CeremonyCommunicationComponent::Initialize(SceneObject& parent, bool (*isOwnCeremony)(ICeremony&),
                                                std::function<void(ICeremony&)> callback) {
    // A second Initialize replaces the listener, or the view would hear each ceremony twice.
    if (ceremonyCommunication) Application::Current().GetWorld().Destroy(*ceremonyCommunication);
    ceremony = nullptr;
    isOwn = isOwnCeremony;
    onCeremonyReceived = std::move(callback);
    ceremonyCommunication = &parent.Add<CeremonyCommunication>();
    // Registered before asking, so an answer that comes at once isn't missed.
    RegisterCallback();
    DispatchCeremonyReady();
}

void CeremonyCommunicationComponent::ReceiveCeremony(const std::shared_ptr<ICeremony>& offered) {
    if (offered->GetCeremonyStatus() == CeremonyStatus::Complete || !isOwn(*offered)) return;
    // Stored first, so the callback can already complete it through CompleteCeremony. The callback
    // is copied because it may call Initialize, which replaces the member.
    ceremony = offered;
    const auto callback = onCeremonyReceived;
    callback(*offered);
}

// The lambda captures this, so the link must stay where it is while registered.
void CeremonyCommunicationComponent::RegisterCallback() {
    if (ceremonyCommunication)
        ceremonyCommunication->onCeremonyReceived = [this](const auto& offered) { ReceiveCeremony(offered); };
}

void CeremonyCommunicationComponent::UnregisterCallback() {
    if (ceremonyCommunication) ceremonyCommunication->onCeremonyReceived = nullptr;
}

void CeremonyCommunicationComponent::DispatchCeremonyReady() {
    if (ceremonyCommunication) ceremonyCommunication->DispatchCeremonyReady();
}

void CeremonyCommunicationComponent::CompleteCeremony() {
    if (ceremony) ceremony->CompleteCeremony();
}

void CeremonyCommunicationComponent::CompleteAndUnregisterCeremony() {
    CompleteCeremony();
    UnregisterCallback();
    if (ceremonyCommunication) Application::Current().GetWorld().Destroy(*ceremonyCommunication);
}

}  // namespace Velmora
