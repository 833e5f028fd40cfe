/*
 * Declares the service that stands between the messages of the world layer and the cities on
 * screen. Cities enter and leave its map by registering, and incoming messages are resolved from
 * city id to lot before anything is called on them. Because scenes and messages arrive in no fixed
 * order, it also keeps two queues of messages that came too early.
 */
#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "world/visual_city/visual_city.h"

namespace Velmora {

struct BuildingOverGrid;
struct BuildingWasRegistered;
struct BuildingWasUnregistered;
struct PropertyContentHasChanged;
struct PropertyGridSelectionEnter;
struct RefreshMissionHints;
struct RetrieveVisualPropertyRequest;
struct VisualPropertyDooberPositionRequest;
struct WorldCityResponse;

// Binds each visual city to the city of the world layer, and passes on what happens there. It comes and goes
// with the city's scene.
class VisualWorldService : public ServiceCommunicatorBehaviour<VisualWorldService, VisualCity>,
                           public IWorldService<VisualCity> {
public:
    // Null for a city that isn't registered. Callers use this to tell a city that is not there yet
    // from one they can work with.
    Ref<VisualCity> FindCity(const UniqueId& id) const override;

    void OnUpdate() override;

private:
    bool SurvivesSceneLoads() const override { return false; }
    void SetupCommunicatorCallback() override;
    void OnRegister(VisualCity& city) override;
    void OnUnregister(VisualCity& city) override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;

    void OnWorldCityResponse(const WorldCityResponse& response);
    void OnPropertyContentHasChanged(const PropertyContentHasChanged& change);
    void OnBuildingWasRegistered(const BuildingWasRegistered& message);
    void OnBuildingWasUnregistered(const BuildingWasUnregistered& message);
    void OnRetrieveVisualProperty(const RetrieveVisualPropertyRequest& request);
    void OnDooberPositionRequest(const VisualPropertyDooberPositionRequest& request);
    void OnRefreshMissionHints(const RefreshMissionHints& hints);
    void OnPropertyGridSelectionEnter(const PropertyGridSelectionEnter& selection);
    void OnBuildingOverGrid(const BuildingOverGrid& message);

    // Silent when the city or the lot is missing, which suits news about things that may not be on
    // screen.
    Ref<VisualProperty> FindProperty(const UniqueId& cityId, const UniqueId& propertyId) const;
    // These log what isn't there.
    Ref<VisualCity> RequireCityOf(const UniqueId& propertyId) const;
    static Ref<VisualProperty> RequireProperty(const VisualCity& city, const UniqueId& propertyId);

    // Filled when a city registers, which is before it has its world counterpart. Being found here
    // doesn't mean that Init has run.
    OrderedMap<UniqueId, Ref<VisualCity>> cities;
    std::vector<std::shared_ptr<const BuildingWasRegistered>> pendingRegister;  // their city isn't there yet
    // These wait for a city's link to the world layer, not for the city itself. A question about
    // an unregistered city is logged and dropped.
    std::vector<std::shared_ptr<const VisualPropertyDooberPositionRequest>> postInitQueue;
};

}  // namespace Velmora
