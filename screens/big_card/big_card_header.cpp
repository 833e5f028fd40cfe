/*
 * Shows the name of the lot under a building and, on a press of the lens button, sends the camera
 * to that building. The view passes the building in; a null one, or one without a lot entity,
 * hides the header. A press works on the stored building, which gets selected through the callback
 * that travels with the camera message.
 */
#include "screens/big_card/big_card_header.h"

#include "core/messaging/message_service.h"
#include "engine/ui/field_kinds.h"
#include "messages/building_selection.h"
#include "messages/navigation.h"
#include "screens/states/ux_state_manager.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_property.h"

namespace Velmora {

void BigCardHeader::Describe(Description& header) {
    using Self = BigCardHeader;
    header.Add<&Self::valueLabel, &Self::lensButton, &Self::zoom, &Self::mustAlignWithTarget,
               &Self::yawDegrees>();
}

void BigCardHeader::SetWorldBuildingInstance(Ref<WorldBuildingInstance> building) {
    instance = building;
    const GameEntityPtr lot = instance && instance->Property() ? instance->Property()->Entity() : nullptr;
    Object().SetActive(lot != nullptr);
    if (lot) valueLabel->LocalizeKey(lot->Require<InfoModule>().Name());
}

void BigCardHeader::OnLocatorClicked() {
    if (!instance) return;
    // The callback carries its own copy of the reference. The view resets the header to null for
    // each new card, and that must not change which building gets selected.
    const auto select = [building = instance] { UxStateManager::TrySelectBuilding(building); };
    MessageCommunicator& bus = Bus();
    bus.Send(FocusCameraOnTarget{.target = &instance->Object(),
                                 .alignWithTarget = mustAlignWithTarget,
                                 .zoomValue = zoom,
                                 .yawDegrees = yawDegrees,
                                 .callback = select,
                                 .options = FocusOnTargetSetupOptions::UseOverridenSpeed |
                                            FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    bus.Send(MainHudViewEnter{});
    // Or a flight that is cut short would leave the city without a HUD.
    bus.Broadcast(BuildingSelectionExit{});
}

}  // namespace Velmora
