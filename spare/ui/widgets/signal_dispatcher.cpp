#include "spare/ui/widgets/signal_dispatcher.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void SignalDispatcher::ReceiveSignal() {
    if (const auto action = onSignalReceived) action();  // a copy: it may set another
}

void SignalDispatcher::Describe(Description& dispatcher) {
    dispatcher.AddOperation<&SignalDispatcher::ReceiveSignal>();
}

}  // namespace Velmora
