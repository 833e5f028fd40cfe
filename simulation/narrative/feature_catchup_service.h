#pragma once

#include <optional>

#include "core/services/service_communicator_behaviour.h"
#include "engine/base/ordered_set.h"
#include "messages/entities.h"
#include "messages/narrative.h"

namespace Velmora {

class FeatureCatchupService;
class ITutorialProxy;

// Its place in the scene brings the service along.
class FeatureCatchupServiceProvider final
    : public ProviderFor<FeatureCatchupService, FeatureCatchupServiceProvider> {
public:
    int Priority() const override { return 0; }
};

// Turns the unlocking of features into game actions. After the intro of the world map it also unlocks whatever waits
// for a mission which the player is already past.
class FeatureCatchupService final
    : public ServiceCommunicatorBehaviour<FeatureCatchupService, FeatureCatchupServiceProvider> {
    void SetupCommunicatorCallback() override;
    void CatchUp();
    bool IsMissionAlreadyCompleted(const UniqueId& missionId) const;
    void BroadcastUnlock(const UniqueId& id);

    // Each arrives anew with every city.
    std::optional<Ref<ITutorialProxy>> tutorialProxy;
    std::optional<std::vector<GameEntityPtr>> featureEntities;
    std::optional<OrderedMap<UniqueId, NarrativeProgressionData>> narrativeProgressions;

    UniqueId context;
    OrderedSet<UniqueId> unlockedCities;
};

}  // namespace Velmora
