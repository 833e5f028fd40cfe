/*
 * Logs a change of state, for example 'Null->[ShutState]' when a machine starts.
 */
#include "core/states/finite_state_machine.h"

#include "core/log/debug_tools.h"

namespace Velmora {

void Detail::LogStateChange(const std::string& from, const std::string& to) {
    DEV_LOG(Format("'{0}->[{1}]'", from, to));
}

}  // namespace Velmora
