/*
 * Keeps a list of behaviours in the order of their last waking and disables those at its front
 * once their time is up. WakeUp moves a behaviour to the end, and destruction takes it out.
 */
#include "core/messaging/auto_disable_behaviour.h"

namespace Velmora {

namespace {
double Now() {
    return Application::Current().GetClock().RealTime();
}
}  // namespace

void AutoDisableService::WakeUp(AutoDisableBehaviour& behaviour) {
    const Ref<AutoDisableService> service = Instance();
    if (!service) return;
    // Dropping the old entry first leaves one per behaviour and keeps the list sorted by time,
    // which OnLateUpdate relies on.
    service->Forget(behaviour);
    service->awake.push_back({Now(), &behaviour});
    behaviour.SetEnabled(true);
}

void AutoDisableService::Remove(AutoDisableBehaviour& behaviour) {
    if (const Ref<AutoDisableService> service = ExistingInstance()) service->Forget(behaviour);
}

void AutoDisableService::Forget(const AutoDisableBehaviour& behaviour) {
    std::erase_if(awake,
                  [&](const Awake& entry) { return entry.behaviour.InstanceId() == behaviour.InstanceId(); });
}

void AutoDisableService::OnLateUpdate() {
    // The front is the oldest, so the loop can stop at the first recent one. Woken at 10.0, a
    // behaviour stays at 10.3 and is due at 10.4.
    while (!awake.empty() && Now() - awake.front().since > maxTimeAwake) {
        const Ref<AutoDisableBehaviour> idle = awake.front().behaviour;
        awake.erase(awake.begin());
        if (!idle) continue;
        // While it is hidden its messages wait, and nothing would wake it for them when it is shown again.
        const auto owner = idle.As<IMessageCommunicatorOwner>();
        if (owner && owner->Communicator().HasMessage())
            awake.push_back({Now(), idle});
        else
            idle->SetEnabled(false);
    }
}

void AutoDisableBehaviour::BeforeCreated() {
    if (IsEnabled()) WakeUp();
}

void AutoDisableBehaviour::AfterDestroyed() {
    AutoDisableService::Remove(*this);
}

}  // namespace Velmora
