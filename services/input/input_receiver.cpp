/*
 * Ties a receiver's registration with the input service to its enabled flag.
 */
#include "services/input/input_receiver.h"

#include "services/input/input_service.h"

namespace Velmora {

// OnDisable isn't called from here, as the derived part is already gone.
InputReceiverBase::~InputReceiverBase() {
    if (!enabled) return;
    if (const Ref<InputService> service = InputService::ExistingInstance()) service->Unregister(*this);
}

void InputReceiverBase::SetEnabled(bool value) {
    // Setting the same value again neither registers twice nor repeats the hooks.
    if (std::exchange(enabled, value) == value) return;
    if (enabled) {
        if (const Ref<InputService> service = InputService::Instance()) service->Register(*this);
        OnEnable();
    } else {
        if (const Ref<InputService> service = InputService::ExistingInstance()) service->Unregister(*this);
        OnDisable();
    }
}

}  // namespace Velmora
