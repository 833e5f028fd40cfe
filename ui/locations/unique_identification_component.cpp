/*
 * Announces its object under an id by message when it is enabled, and withdraws it when it is
 * disabled. OnCreated turns the authored type into the id and can connect the button's clicks to
 * SendTap. An id set later is announced at once, while the earlier ones are remembered and
 * withdrawn together with it.
 */
#include "ui/locations/unique_identification_component.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/locations.h"

namespace Velmora {

void UniqueIdentificationComponent::Describe(Description& component) {
    using Self = UniqueIdentificationComponent;
    component.Add<&Self::uiUniqueId, &Self::autoRegisterTapToLocalButton>();
}

void UniqueIdentificationComponent::OnCreated() {
    if (uiUniqueId != UIUniqueIdType::None) uniqueId = ToUniqueId(uiUniqueId);
    const Ref<Button> button = Object().Get<Button>();
    if (autoRegisterTapToLocalButton && button)
        button->clicked.Add(this, &UniqueIdentificationComponent::SendTap);
}

void UniqueIdentificationComponent::SetIdentification(UIUniqueIdType type) {
    if (type == UIUniqueIdType::None) return;
    // Setting the same type again repeats the registration but adds no former id.
    if (type != uiUniqueId && !uniqueId.IsEmpty()) formerIds.push_back(uniqueId);
    uiUniqueId = type;
    uniqueId = ToUniqueId(type);
    RegisterUniqueIdLocation();
}

void UniqueIdentificationComponent::RegisterUniqueIdLocation() {
    RegisterUniqueIdLocationMessage::Send(uniqueId, &Object());
}

void UniqueIdentificationComponent::UnregisterUniqueIdLocation() {
    UnregisterUniqueIdLocationMessage::Send(uniqueId, &Object());
    // The exchange empties the list, so hiding the element again doesn't withdraw the former ids a
    // second time.
    for (const UniqueId& id : std::exchange(formerIds, {}))
        UnregisterUniqueIdLocationMessage::Send(id, &Object());
}

void UniqueIdentificationComponent::SendTap() {
    if (uiUniqueId == UIUniqueIdType::None) return;
    GameActionMessage::Broadcast<Tags::Tap>(Bus(), {ToUniqueId(uiUniqueId)});
}

}  // namespace Velmora
