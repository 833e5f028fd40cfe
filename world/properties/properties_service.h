#pragma once

#include <memory>
#include <vector>

#include "core/services/service_communicator_behaviour.h"
#include "messages/camera.h"

namespace Velmora {

class GameEntity;
class PropertiesServiceProvider;
class WorldCity;
class WorldProperty;
struct EntityInInventoryResponse;
struct GetUniqueIdLocationResponse;
struct WorldCityResponse;

// Lets menus move the selection from plot to plot (messages/properties.h); the camera follows.
class PropertiesService : public ServiceCommunicatorBehaviour<PropertiesService, PropertiesServiceProvider> {
private:
    void SetupCommunicatorCallback() override;
    template <class TMessage, class Choose>
    void SelectOn(Choose choose);

    void OnFinalizeNotice();
    void OnWorldCityResponse(const WorldCityResponse& response);
    void OnEntities(const EntityInInventoryResponse& response);
    void SelectNewProperty(const std::shared_ptr<GameEntity>& property);
    void OnLocation(const GetUniqueIdLocationResponse& response);

    UniqueId currentSession;
    Ref<WorldCity> worldCity;
};

// The plots of one city in their order. What finds none returns none.
class PropertiesServiceProvider : public ProviderFor<PropertiesService, PropertiesServiceProvider> {
public:
    using Entity = std::shared_ptr<GameEntity>;

    int Priority() const override { return 0; }

    void SetPropertyEntities(std::vector<Entity> entities);
    void SetPropertyWorld(std::vector<Ref<WorldProperty>> plots) { worldProperties = std::move(plots); }

    // Among those that match the first filter and not the second, around the ends.
    Entity GetNextProperty(const Entity& current, const UniqueId& include, const UniqueId& exclude) const;
    Entity GetPreviousProperty(const Entity& current, const UniqueId& include, const UniqueId& exclude) const;
    Entity GetFirstProperty() const { return GetFirst(false); }
    Entity GetFirstUtility() const { return GetFirst(true); }
    Entity GetClosestProperty() const { return GetClosest(false); }  // to the middle of the screen
    Entity GetClosestUtility() const { return GetClosest(true); }    // of the most urgent ones

    // Buys the plots that cost nothing but a card which the player has got.
    void UpdatePropertiesPurchasedStatus() const;

    static void Describe(Description& provider);

    // How the camera looks at a plot.
    CameraFocusZoom zoom = CameraFocusZoom::BaseZoom;
    bool mustAlignWithTarget = true;
    int yawDegrees = 0;

private:
    void OnSoftRestart() override;
    Entity GetFirst(bool isUtility) const;
    Entity GetClosest(bool isUtility) const;

    std::vector<Entity> properties;
    std::vector<Ref<WorldProperty>> worldProperties;
};

}  // namespace Velmora
