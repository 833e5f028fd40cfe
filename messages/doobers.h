#pragma once

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace Velmora {

class IDooberDisplayable;

// Each lot tells where its rent pickup floats, once its city is loaded.
struct RegisterMoneyCollectDoober : DirectMessage {
    Ref<IDooberDisplayable> dooberDisplayable;
    Vector3 position{0, 0, 0};
};
struct TurnOnDebugDoobers : DirectMessage {};
struct TurnOffDebugDoobers : DirectMessage {};

// The same point, for other bubbles. A request waits until the city is loaded.
struct VisualPropertyDooberPositionResponse : ResponseMessage {
    UniqueId propertyId;
    Vector3 dooberPosition{0, 0, 0};
};
struct VisualPropertyDooberPositionRequest : RequestMessageFor<VisualPropertyDooberPositionResponse> {
    UniqueId propertyId;
};

}  // namespace Velmora
