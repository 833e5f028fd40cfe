#pragma once

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "messages/currency.h"

namespace Velmora {

class IDooberDisplayable;
class SceneObject;

// Each lot tells where its rent pickup floats, once its city is loaded.
struct RegisterMoneyCollectDoober : DirectMessage {
    Ref<IDooberDisplayable> dooberDisplayable;
    Vector3 position{0, 0, 0};
    Ref<SceneObject> lot;
};
struct ShowMoneyCollectDoobers : DirectMessage {};
struct HideMoneyCollectDoobers : DirectMessage {};

// Of every kind, for tutorials.
struct ShowAllDoobersDirect : DirectMessage {};
struct HideAllDoobersDirect : DirectMessage {};

// Money flies from a point of the world to its counter. The wallet and the missions are the sender's business.
struct MoneyCollected : BroadcastMessage {
    Vector3 elementPosition{0, 0, 0};
    std::uint64_t moneyAmount = 0;
    CurrencyType::Enum currencyType = CurrencyType::Nothing;
    bool isRent = false;
    UniqueId uiTargetUniqueId;  // empty: the counter of coins
    Ref<SceneObject> lot;       // where it is heard from; none: everywhere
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
