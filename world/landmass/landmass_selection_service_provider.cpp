/*
 * Turns touches on the landmass layer into presses of markers. The provider switches the receiver
 * on, and forbids or allows presses as building placement begins and ends. The receiver remembers
 * the marker on which a touch began, to let go of it later.
 */
#include "world/landmass/landmass_selection_service_provider.h"

#include "messages/building_placement.h"
#include "world/landmass/landmass_marker.h"

namespace Velmora {

void LandmassSelectionInputReceiver::ProcessInput(const InputReport& report) {
    const RaycastHit& hit = report.Hits()[LayerUtils::LAYER_LANDMASS];
    const Ref<LandmassMarker> marker = hit ? hit.collider->Object().Get<LandmassMarker>() : nullptr;
    const bool isOver = report.status == TouchStatus::End;

    if (isOver || !report.hold.IsHolding()) {
        // The exchange empties the selection, so a marker isn't released again by the next report.
        if (const auto pressed = std::exchange(selectedLandmassMarker, nullptr)) pressed->OnReleased();
        if (marker && isAllowed && report.hold.IsHolding()) marker->OnPressed();
        // A finger that no longer holds makes the receiver inactive; an End report makes it active
        // again.
        active = isOver;
    } else if (report.status == TouchStatus::Begin && marker) {
        selectedLandmassMarker = marker;
        marker->OnStartPress();
    }
}

bool LandmassSelectionServiceProvider::ReceiveGameplayMessage(const GameplayMessage& message) {
    if (message.As<BuildingPlacementEnter>()) receiver.DisableLandmassInteractions();
    if (message.As<BuildingPlacementExit>()) receiver.EnableLandmassInteractions();
    return false;
}

void LandmassSelectionServiceProvider::Enable() {
    receiver.SetEnabled(true);
    receiver.EnableLandmassInteractions();
}

}  // namespace Velmora
