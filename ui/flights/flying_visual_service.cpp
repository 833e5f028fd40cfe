/*
 * Turns requests for flying wealth into props on the canvas and keeps the register of counters
 * they fly to. The service takes the messages, works out the origin in UI places and hands
 * everything to the first valid provider, which makes the prop and sets it up. A request from the
 * UI is answered in one go, while one from a building first asks for the building and goes on in
 * OnBuildingFound. Counters must be registered under WidgetType::Wealth before a request comes, or
 * the arrival is broadcast with no flight.
 */
#include "ui/flights/flying_visual_service.h"

#include "core/messaging/message_service.h"
#include "core/space/camera_utilities.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "messages/world.h"
#include "ui/flights/flight_effects.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"
#include "world/city/world_building_instance.h"

namespace Velmora {

namespace {

void BroadcastArrival() {
    Bus().Broadcast(WealthFlyingVfxDestinationReached{});
}

// Carries the flight along, so that several buildings can be asked for at once.
struct FlightOriginRequest : GetWorldBuildingInstanceByIdRequest {
    using Family = GetWorldBuildingInstanceByIdRequest;
    // Shared, because the answer reads the flight's parent, duration, quantity and callback after
    // OnFlightFromBuilding has returned.
    std::shared_ptr<const InstantiateFlyingVfxFromBuilding> flight;
};

}  // namespace

void FlyingVisualServiceProvider::Describe(Description& provider) {
    provider.Add<&FlyingVisualServiceProvider::wealthVfxBlueprint>();
}

// operator[] adds an empty entry for a new type, so a type without an entry and one whose counter
// is gone are both filled here. A living counter is left in place.
void FlyingVisualServiceProvider::RegisterWidgetTransform(WidgetType type, const Ref<UiRect>& anchor) {
    if (!widgetDictionary[type]) widgetDictionary[type] = anchor;
}

// A counter that came second and was never entered may unregister too. The comparison keeps it
// from removing the first one.
void FlyingVisualServiceProvider::UnregisterWidgetTransform(WidgetType type, const Ref<UiRect>& anchor) {
    if (GetWidgetTransform(type) == anchor) widgetDictionary.erase(type);
}

Ref<UiRect> FlyingVisualServiceProvider::GetWidgetTransform(WidgetType type) const {
    const auto found = widgetDictionary.find(type);
    return found != widgetDictionary.end() ? found->second : nullptr;
}

void FlyingVisualServiceProvider::InstantiateWealthFlyingVfx(const Vector2& origin, const Ref<UiRect>& parent,
                                                             float duration, std::uint64_t quantity,
                                                             const OnPropCreated& onCreated) {
    const Ref<UiRect> counter = GetWidgetTransform(WidgetType::Wealth);
    // onCreated isn't called on this path, as there is no prop to hand over. The broadcast still
    // comes, so those who wait for the wealth to arrive aren't left waiting.
    if (!counter) return BroadcastArrival();

    // Origin and destination are anchored positions, so a parent given by the caller must fill the
    // canvas for them to fit.
    const UiRect& under = parent ? *parent : ViewManager::Instance().MainUICanvasRectTransform();
    FlyingPropVisual& prop = *wealthVfxBlueprint->Instantiate(&under.Object()).Get<FlyingPropVisual>();
    prop.SetOriginPosition(origin);
    prop.MoveToOrigin();
    prop.SetDestination(*counter);
    prop.SetBouncingImage(counter->Object().GetBelow<BouncingImage>());
    prop.SetMaximumDuration(duration);
    prop.SetScaleChange(0.55f);
    prop.onDestinationReached.Add(BroadcastArrival);
    // Props that have ended leave null references behind. Dropping them before each new entry
    // keeps the list from growing with the number of flights.
    std::erase(vfxInstances, nullptr);
    vfxInstances.emplace_back(&prop);

    FlyingPropVisualExtensions::Localize(prop, std::to_string(quantity));
    if (const auto label = prop.Object().GetBelow<LocalizedText>())
        prop.onDestinationReached.Add(&prop, [label] { label->SetEnabled(false); });
    // Comes last, so the caller gets a prop with its destination, label and handlers in place and
    // may still change them.
    if (onCreated) onCreated(prop);
}

void FlyingVisualServiceProvider::OnSoftRestart() {
    // The exchange empties the member before the first ForceStop, so the loop walks a list of its
    // own that nothing called from here can change.
    for (const auto& prop : std::exchange(vfxInstances, {})) {
        if (prop) prop->ForceStop();
    }
}

void FlyingVisualService::SetupCommunicatorCallback() {
    On(&FlyingVisualService::OnWidgetRegistration);
    On(&FlyingVisualService::OnFlightFromBuilding);
    On(&FlyingVisualService::OnFlightFromUI);
    On(&FlyingVisualService::OnBuildingFound);
    // No prop is made for this message: its callback gets the wealth counter itself, or null while
    // none is registered.
    On<InstantiateFlyingWealthVfxToDestination>(
        [this](const InstantiateFlyingWealthVfxToDestination& message) {
            if (auto* provider = GetFirstValidProvider())
                message.onInstanceCreatedCallback(provider->GetWidgetTransform(WidgetType::Wealth));
        });
}

void FlyingVisualService::OnWidgetRegistration(const WidgetRegistrationMessage& message) {
    auto* provider = GetFirstValidProvider();
    if (!provider) return;
    // Both kinds of message come in through their common base, so whatever isn't a
    // RegisterWidgetTransform counts as a removal.
    if (message.As<RegisterWidgetTransform>())
        provider->RegisterWidgetTransform(message.type, message.rectTransform);
    else
        provider->UnregisterWidgetTransform(message.type, message.rectTransform);
}

void FlyingVisualService::OnFlightFromUI(const InstantiateFlyingVfxFromUI& flight) {
    auto* provider = GetFirstValidProvider();
    if (!provider) return;
    // A view may have closed since it asked: its wealth then sets off from the middle.
    const Vector2 origin =
        flight.origin ? ViewManager::Instance().GetRectTransformUiPosition(*flight.origin) : Vector2(0);
    provider->InstantiateWealthFlyingVfx(origin, flight.parent, flight.duration, flight.quantity,
                                         flight.onInstanceCreatedCallback);
}

void FlyingVisualService::OnFlightFromBuilding(const InstantiateFlyingVfxFromBuilding& flight) {
    FlightOriginRequest request;
    request.buildingUniqueId = flight.buildingUniqueId;
    request.flight = Keep(flight);
    Send(std::move(request));
}

void FlyingVisualService::OnBuildingFound(const GetWorldBuildingInstanceResponse& response) {
    auto* provider = GetFirstValidProvider();
    if (!provider || !response.buildingInstance) return;
    const InstantiateFlyingVfxFromBuilding& flight = *response.RequestAs<FlightOriginRequest>().flight;
    // The building's place is turned into a UI position when the answer arrives, so the flight
    // starts from where the camera shows the building then.
    const Vector2 origin = ViewManager::Instance().GetUiPositionFromWorldPos(
        CameraUtilities::GetCamera(), response.buildingInstance->GetTransform().Position());
    provider->InstantiateWealthFlyingVfx(origin, flight.parent, flight.duration, flight.quantity,
                                         flight.onInstanceCreatedCallback);
}

}  // namespace Velmora
