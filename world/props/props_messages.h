#pragma once

#include <vector>

#include "core/messaging/message.h"

namespace Velmora {

class VisualPropInstance;

struct NewPropInstancesAvailable : DirectMessage {
    std::vector<Ref<VisualPropInstance>> instances;
};

}  // namespace Velmora
