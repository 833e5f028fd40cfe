/*
 * Translates messages about ids into calls on the cities and lots on screen, and answers questions
 * about them. A registering city triggers a request to the world layer, and the response
 * initialises it. Messages can arrive before that is done, so two queues hold them: building
 * registrations wait for their city to appear and are retried each frame, while doober questions
 * wait for a world city and are retried after each response. Other messages about an unknown city
 * or lot are dropped, with a log entry where a question was asked.
 */
#include "world/visual_city/visual_world_service.h"

#include "core/log/debug_tools.h"
#include "messages/building_placement.h"
#include "messages/city_visuals.h"
#include "messages/doobers.h"
#include "messages/mission_hints.h"
#include "messages/properties.h"
#include "messages/world.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/visual_city/visual_grid.h"
#include "world/visual_city/visual_property.h"

namespace Velmora {

void VisualWorldService::SetupCommunicatorCallback() {
    On(&VisualWorldService::OnWorldCityResponse);
    On(&VisualWorldService::OnPropertyContentHasChanged);
    On(&VisualWorldService::OnBuildingWasRegistered);
    On(&VisualWorldService::OnBuildingWasUnregistered);
    On(&VisualWorldService::OnRetrieveVisualProperty);
    On(&VisualWorldService::OnDooberPositionRequest);
    On(&VisualWorldService::OnRefreshMissionHints);
    On(&VisualWorldService::OnPropertyGridSelectionEnter);
    On<PropertyGridSelectionExit>([this] {
        for (const auto& [id, city] : cities) city->ExitPropertySelection();
    });
    On(&VisualWorldService::OnBuildingOverGrid);
    On<BuildingPlacementEdited>([this](const BuildingPlacementEdited& edited) {
        // An edit without an instance changes nothing; the squares faded for the last card stay as
        // they are until the placement ends.
        if (!edited.instanceEdited) return;
        for (const auto& [id, city] : cities) city->ShowRoomFor(edited.instanceEdited->Entity().get());
    });
    On<BuildingPlacementExit>([this] {
        for (const auto& [id, city] : cities) city->ShowRoomFor(nullptr);
    });
}

void VisualWorldService::OnRegister(VisualCity& city) {
    Send(WorldCityRequest{.cityId = city.GetUniqueId()});
    // A city that registers under an id already present takes the place of the earlier entry.
    cities.insert_or_assign(city.GetUniqueId(), Ref(&city));
}

void VisualWorldService::OnUnregister(VisualCity& city) {
    cities.erase(city.GetUniqueId());
}

void VisualWorldService::OnRestartNotice(const GameLoadingRestartNotice& notice) {
    // Forgets the cities and the registrations waiting for them before the base class handles the
    // restart.
    cities.clear();
    pendingRegister.clear();
    ServiceCommunicatorBehaviour::OnRestartNotice(notice);
}

void VisualWorldService::OnUpdate() {
    // The queue is emptied before the loop because the handler may push a message back. Those
    // whose city is still missing land in the fresh queue and are tried again next frame, without
    // disturbing this loop.
    for (const auto& message : std::exchange(pendingRegister, {})) OnBuildingWasRegistered(*message);
}

// --- look-ups ---

Ref<VisualCity> VisualWorldService::FindCity(const UniqueId& id) const {
    const auto found = cities.find(id);
    return found == cities.end() ? nullptr : found->second;
}

Ref<VisualProperty> VisualWorldService::FindProperty(const UniqueId& cityId,
                                                     const UniqueId& propertyId) const {
    const Ref<VisualCity> city = FindCity(cityId);
    return city ? city->FindProperty(propertyId) : nullptr;
}

Ref<VisualCity> VisualWorldService::RequireCityOf(const UniqueId& propertyId) const {
    // The city's id is taken out of the lot's own id, so these requests need to carry only the
    // latter.
    const UniqueId cityId = UniqueId::Filter(Tags::CityName, propertyId);
    const Ref<VisualCity> city = FindCity(cityId);
    if (!city)
        DebugTools::LogError("Can't find VisualCity with id {0}, Visual property retrieving is aborted",
                             cityId);
    return city;
}

Ref<VisualProperty> VisualWorldService::RequireProperty(const VisualCity& city, const UniqueId& propertyId) {
    const Ref<VisualProperty> lot = city.FindProperty(propertyId);
    if (!lot) {
        DebugTools::LogError(
            "Can't find Visual Property with id {0} in city {1}, Visual property retrieving is aborted",
            propertyId, city.GetUniqueId());
    }
    return lot;
}

// --- what happens in the world layer ---

void VisualWorldService::OnWorldCityResponse(const WorldCityResponse& response) {
    const UniqueId id = response.RequestAs<WorldCityRequest>().cityId;
    const Ref<VisualCity> city = FindCity(id);
    if (!city) return;  // it was unloaded meanwhile
    // By now the city is known to be on screen, so a missing counterpart is treated as an error,
    // not as bad timing.
    if (!response.worldCity)
        throw StateError(
            Format("WorldCity request answered with null, City with {0} id probably not found", id));
    city->Init(*response.worldCity);
    // Has to follow Init, which gives the lots their plots. The queue is shared by all cities: if
    // A has its answer and B is still waiting, a question about B goes back into the new queue.
    for (const auto& request : std::exchange(postInitQueue, {})) OnDooberPositionRequest(*request);
}

void VisualWorldService::OnPropertyContentHasChanged(const PropertyContentHasChanged& change) {
    if (const Ref<VisualProperty> lot = FindProperty(change.cityId, change.propertyId)) lot->MarkDirty();
}

void VisualWorldService::OnBuildingWasRegistered(const BuildingWasRegistered& message) {
    // Tested on each retry as well, so a held message without an object is discarded instead of
    // going back into the queue.
    if (!message.sceneObject) return;
    // Only a missing city makes a message wait. If the city is there but the lot is not, the
    // message is dropped.
    if (!FindCity(message.cityId)) return pendingRegister.push_back(Keep(message));
    if (const Ref<VisualProperty> lot = FindProperty(message.cityId, message.propertyId))
        lot->RegisterBuilding(message.buildingId, *message.sceneObject);
}

void VisualWorldService::OnBuildingWasUnregistered(const BuildingWasUnregistered& message) {
    if (const Ref<VisualProperty> lot = FindProperty(message.cityId, message.propertyId))
        lot->UnregisterBuilding(message.buildingId, message.sceneObject);
}

void VisualWorldService::OnPropertyGridSelectionEnter(const PropertyGridSelectionEnter& selection) {
    if (!selection.targetEntity) return;
    for (const auto& [id, city] : cities) city->EnterPropertySelection(*selection.targetEntity);
}

void VisualWorldService::OnBuildingOverGrid(const BuildingOverGrid& message) {
    const Ref<VisualGrid> grid =
        message.gridSceneObject ? message.gridSceneObject->Get<VisualGrid>() : nullptr;
    const Ref<VisualProperty> lot = grid ? grid->ParentProperty() : nullptr;
    // Sent even when there is no grid or lot under the building, with a null property, so
    // listeners also learn that it is over nothing.
    Broadcast(BuildingOverProperty{.worldProperty = lot ? lot->LayerBelow() : nullptr});
}

// --- questions ---

void VisualWorldService::OnRetrieveVisualProperty(const RetrieveVisualPropertyRequest& request) {
    // If the city or the lot can't be found, the failure is logged and no reply is sent.
    const Ref<VisualCity> city = RequireCityOf(request.propertyId);
    if (!city) return;
    if (const Ref<VisualProperty> lot = RequireProperty(*city, request.propertyId))
        Reply(request, {.propertyResponse = lot});
}

void VisualWorldService::OnDooberPositionRequest(const VisualPropertyDooberPositionRequest& request) {
    const Ref<VisualCity> city = RequireCityOf(request.propertyId);
    if (!city) return;
    // Until the city has its world counterpart, a lot's centre can't be computed. The question is
    // kept and answered after OnWorldCityResponse.
    if (!city->LayerBelow()) return postInitQueue.push_back(Keep(request));
    if (const Ref<VisualProperty> lot = RequireProperty(*city, request.propertyId))
        Reply(request,
              {.propertyId = request.propertyId, .dooberPosition = lot->PropertyCenterDooberPosition()});
}

void VisualWorldService::OnRefreshMissionHints(const RefreshMissionHints& hints) {
    RefreshMissionHintVisuals visuals;
    auto& found = visuals.missionNeedHintBuildingBounds;
    for (const MissionNeedHint& hint : hints.missionNeedHints) {
        const Ref<VisualProperty> lot = FindProperty(hint.cityId, hint.propertyId);
        // Each building appears once, with the need of the first hint that names it. If two hints
        // ask for different needs of the same building, the second is skipped.
        if (!lot || std::ranges::count(found, hint.buildingId, &MissionNeedHintBuildingBounds::buildingId))
            continue;
        for (const Ref<VisualBuildingInstance>& building : lot->Buildings()) {
            if (!building || building->GetUniqueId() != hint.buildingId) continue;
            building->RebuildColliderLookup();
            // The model may still be on its way to where the building stands.
            Bounds bounds = building->AssetBounds();
            // Only the height is taken from the model. With bounds centred at (3, 2, 5) and a
            // footprint centre of (10, 0, 12), the result is centred at (10, 2, 12) and keeps its
            // size.
            const Vector3 place = building->LayerBelow()->FootprintCenterWorld();
            bounds.center = {place.x, bounds.center.y, place.z};
            found.push_back(
                {hint.buildingId, bounds, hint.needId, hint.needFillAmount, building->LayerBelow()});
            break;
        }
    }
    // Goes out even when no building was found, with an empty list.
    Send(std::move(visuals));
}

}  // namespace Velmora
