/*
 * Runs the signs on the map from their creation to the outcome of a tap. A new marker asks for the
 * entity of its feature, and the answer, or a later unlock message, sets the lock and its icon. A
 * press goes through a cooldown to TryExecuteButtonLogic, which chooses between a notice that the
 * feature isn't implemented, the locked view and the subclass's own action.
 */
#include "world/landmass/landmass_marker.h"

#include "core/ids/consts_filter.h"
#include "core/space/layer_utils.h"
#include "engine/effects/sprite_renderer.h"
#include "engine/scene/field_kinds.h"
#include "messages/content_access.h"
#include "messages/dialogs.h"
#include "messages/entities.h"
#include "messages/gameplay.h"
#include "messages/navigation.h"
#include "services/audio/audio_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"

namespace Velmora {

void LandmassMarker::Describe(Description& marker) {
    using Self = LandmassMarker;
    marker.AddOptional<&Self::lockIcon>();
    marker.Add<&Self::worldAudioEvent, &Self::pressedColor>();
    marker.AddOperation<&Self::OnStartPress, &Self::OnPressed, &Self::OnReleased>();
}

void LandmassMarker::SetupCommunicatorCallback() {
    On(&LandmassMarker::OnFeatureEntity);
    On(&LandmassMarker::OnUnlocked);
}

void LandmassMarker::OnCreated() {
    Object().SetLayer(LayerUtils::LAYER_LANDMASS);
    if (!FeatureId().IsEmpty()) Send(RequestEntities({FeatureId()}, TagMatchResultType::MatchExact));
}

void LandmassMarker::OnFeatureEntity(const GameEntityByIdResponse& response) {
    // Without an entity the marker keeps the state it has, which at the start is unlocked.
    if (response.content.empty()) return;
    featureEntity = response.content.front();
    SetLocked(!featureEntity->Require<UnlockabilityModule>().Satisfied());
}

void LandmassMarker::OnUnlocked(const UnlockabilitySatisfied& unlock) {
    // The unlock may be about another feature, so the ids have to match exactly.
    if (unlock.gameEntity->ContentId().Match(FeatureId()).MatchExactly()) SetLocked(false);
}

void LandmassMarker::SetLocked(bool locked) {
    isLocked = locked;
    if (lockIcon) lockIcon->SetActive(locked);
}

void LandmassMarker::OnPressed() {
    onPressCooldown.ExecuteIfAllowed();
    // The tint goes back even when the cooldown swallows the tap.
    OnReleased();
}

void LandmassMarker::TryExecuteButtonLogic() {
    // Comes before the lock, so a missing feature is reported as such whether it is locked or not.
    // The throwing default of ExecuteUnlockedLogic is thus reached only by a subclass that calls
    // itself implemented but brings no action.
    if (!IsFeatureImplemented()) {
        Send(FeatureNotImplemented{.featureUniqueId = FeatureId(),
                                   .targetAvailability = Milestone::Hardlaunch});
    } else if (isLocked) {
        // The entity is set by now: the lock is turned on only in OnFeatureEntity, after the
        // entity has been stored.
        Send(FeatureLockedViewEnter{.featureEntity = featureEntity});
    } else {
        ExecuteUnlockedLogic();
        AudioService::Post(worldAudioEvent);
    }
}

void LandmassMarker::ExecuteUnlockedLogic() {
    throw StateError("ExecuteUnlockedLogic() needs to be implemented if IsFeatureImplemented is.");
}

void LandmassMarker::Tint(const Color& color) {
    Object().Get<SpriteRenderer>()->color = color;
}

UniqueId AirportLandmassMarker::FeatureId() const {
    return ConstsFilter::AirportFeature;
}

void AirportLandmassMarker::ExecuteUnlockedLogic() {
    Send(WorldMapViewEnter{.isLoadingScene = true});
}

UniqueId ParkingLandmassMarker::FeatureId() const {
    return ConstsFilter::StillyardFeature;
}

void ParkingLandmassMarker::ExecuteUnlockedLogic() {
    Broadcast(OpenStillyardView{});
}

UniqueId PrisonLandmassMarker::FeatureId() const {
    return ConstsFilter::Prison;
}

UniqueId ServicesLandmassMarker::FeatureId() const {
    return ConstsFilter::Services;
}

UniqueId TrainStationLandmassMarker::FeatureId() const {
    return ConstsFilter::TrainStations;
}

UniqueId LandmarkLandmassMarker::FeatureId() const {
    return ConstsFilter::Landmarks;
}

}  // namespace Velmora
