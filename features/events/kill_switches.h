#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "engine/base/ordered_map.h"
#include "messages/backend.h"

namespace Velmora {

// Keeps what the backend says at login about which features may be used, and answers questions about it.
class KillSwitches : public CommunicatorBehaviour {
public:
    const OrderedMap<std::string, KillSwitch>& All() const { return killSwitches; }
    void OverrideKillSwitch(const std::string& feature, bool active);  // only one that exists

private:
    void SetupCommunicatorCallback() override;

    OrderedMap<std::string, KillSwitch> killSwitches;
};

}  // namespace Velmora
