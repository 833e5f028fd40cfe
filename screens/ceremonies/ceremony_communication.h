#pragma once

#include <functional>

#include "core/messaging/communicator_behaviour.h"
#include "messages/ceremonies.h"

namespace Velmora {

// Hears the ceremony that plays. Views use it through a CeremonyCommunicationComponent.
class CeremonyCommunication : public CommunicatorBehaviour {
public:
    std::function<void(const std::shared_ptr<ICeremony>&)> onCeremonyReceived;

    void DispatchCeremonyReady() { Broadcast(CeremonyUIReady{}); }

private:
    void SetupCommunicatorCallback() override;
};

// A view's link to its ceremony. Keep it as a member:
//
//   void OutroView::TransitionIn() {
//       link.Initialize<NarrativeOutroCeremony>(Object(), [this](auto& outro) { Show(outro); });
//   }
//   void OutroView::DestroyView() { link.CompleteAndUnregisterCeremony(); }
//
// The ceremony comes a few frames later, and again whenever another view asks for it. Ceremonies of other
// classes, and complete ones, are passed over: a view never completes what isn't its own.
class CeremonyCommunicationComponent {
public:
    CeremonyCommunicationComponent() = default;
    CeremonyCommunicationComponent(const CeremonyCommunicationComponent&) = delete;
    ~CeremonyCommunicationComponent() { UnregisterCallback(); }

    // The object must be active.
    template <class TCeremony = ICeremony, class Callback>
    void Initialize(SceneObject& parent, Callback callback) {
        Initialize(
            parent, [](ICeremony& offered) { return dynamic_cast<TCeremony*>(&offered) != nullptr; },
            [callback](ICeremony& own) { callback(dynamic_cast<TCeremony&>(own)); });
    }
    const std::shared_ptr<ICeremony>& Ceremony() const { return ceremony; }  // the last one received

    void RegisterCallback();
    void UnregisterCallback();     // for a view that wants its ceremony only once
    void DispatchCeremonyReady();  // asks again
    void CompleteCeremony();       // does nothing without one
    void CleanUp() { CompleteCeremony(); }
    void CompleteAndUnregisterCeremony();

private:
    void Initialize(SceneObject& parent, bool (*isOwn)(ICeremony&), std::function<void(ICeremony&)> callback);
    void ReceiveCeremony(const std::shared_ptr<ICeremony>& offered);

    Ref<CeremonyCommunication> ceremonyCommunication;
    std::shared_ptr<ICeremony> ceremony;
    bool (*isOwn)(ICeremony&) = nullptr;
    std::function<void(ICeremony&)> onCeremonyReceived;
};

}  // namespace Velmora
