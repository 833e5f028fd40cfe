#pragma once

#include <cstdint>
#include <functional>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"

namespace Velmora {

class FlyingPropVisual;
class UiRect;

// The counters of the HUD that things fly to.
enum class WidgetType { SoftCurrency, HardCurrency, Wealth };

struct WidgetRegistrationMessage : DirectMessage {
    using Family = WidgetRegistrationMessage;

    WidgetType type = WidgetType::SoftCurrency;
    Ref<UiRect> rectTransform;
};
struct RegisterWidgetTransform : WidgetRegistrationMessage {};
struct UnregisterWidgetTransform : WidgetRegistrationMessage {};

struct InstantiateFlyingVfxFromBuilding : DirectMessage {
    Ref<UiRect> parent;  // none: the canvas of the views
    UniqueId buildingUniqueId;
    float duration = 0;
    std::uint64_t quantity = 0;
    WidgetType widgetType = WidgetType::SoftCurrency;
    std::function<void(FlyingPropVisual&)> onInstanceCreatedCallback;  // may be empty
};

struct InstantiateFlyingVfxFromUI : DirectMessage {
    Ref<UiRect> parent;
    Ref<UiRect> origin;
    float duration = 0;
    std::uint64_t quantity = 0;
    WidgetType widgetType = WidgetType::SoftCurrency;
    std::function<void(FlyingPropVisual&)> onInstanceCreatedCallback;  // may be empty
};

// Asks for the anchor of the wealth counter, which is empty while there is none.
struct InstantiateFlyingWealthVfxToDestination : DirectMessage {
    std::function<void(Ref<UiRect>)> onInstanceCreatedCallback;
};

struct WealthFlyingVfxDestinationReached : BroadcastMessage {};

}  // namespace Velmora
