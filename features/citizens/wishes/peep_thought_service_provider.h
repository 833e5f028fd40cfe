#pragma once

#include <functional>

#include "core/services/service_provider.h"
#include "core/time/countdown_timer.h"
#include "engine/base/ordered_map.h"
#include "features/citizens/wishes/peep_thought_rules.h"
#include "messages/tutorial_proxy.h"

namespace Velmora {

class MessageCommunicator;
class PeepThoughtsSettingsModule;
class SimulationCity;
class WorldCity;
struct AuctionLots;

// The wishes of the open city: it makes one from time to time, and watches the city for what meets them. None of
// this is saved. Whoever leaves the city or the game is paid for those that were met.
class PeepThoughtServiceProvider final : public ServiceProviderBehaviour {
public:
    int Priority() const override { return 0; }
    bool CanProcessPeepThoughts() const { return canProcessPeepThoughts; }
    const Ref<SimulationCity>& CurrentCity() const { return currentCity; }
    const InProgressPeepThoughts& InProgress() const { return inProgress; }

    // --- loading ---
    void SetFeature(const std::vector<GameEntityPtr>& entities);
    void SetSettings(const GameEntityByIdResponse& response);
    void SetRules(const std::vector<GameEntityPtr>& entities) { rules.SetContent(entities); }
    void SetCity(Ref<WorldCity> city);
    void SetCards(std::shared_ptr<const IInventory> cards) { rules.helpfulCards.Set(std::move(cards)); }
    void SetTutorials(Ref<ITutorialProxy> proxy) { tutorials = std::move(proxy); }
    void StartProcessing();
    void Clean() override;

    void PayThanksDue();  // and forgets all wishes

    // On that lot, or on any.
    void TryGeneratePeepThought(Ref<SimulationProperty> property = nullptr);
    void ShowBubblesAt(const UniqueId& propertyId, const Vector3& position);
    void Decline(const PeepThoughtKey& key);
    void Complete(const PeepThoughtKey& key);

    // --- what happens in the city ---
    void OnBuildingRegistered(const UniqueId& buildingId, const UniqueId& propertyId);
    void OnBuildingRemoved(const UniqueId& buildingId);
    void OnCardUpgraded() { needsCheck = true; }
    void SetAuctionLots(const AuctionLots& lots);
    void BlockProperties(std::vector<UniqueId> propertyIds);

    void OnUpdate() override;
    static void Describe(Description& provider);

private:
    void OnIdentificationRequested(ServiceIdentificationAction action) override;
    void OnSoftRestart() override;
    static MessageCommunicator& Communicator();

    void ResetTimer();
    bool IsPlayerFree();
    bool CanWishOn(const SimulationProperty& property) const;
    void QueueBubble(const PeepThought& thought);
    std::shared_ptr<BasePeepThoughtData> Compose(const PeepThought& thought) const;
    std::string ChooseLine(const PeepThought& thought, const std::string& word) const;
    void ClearIf(const std::function<bool(const PeepThought&)>& isGone);
    // Who has fulfilled a wish is thanked for it, whatever happens later.
    void ForgetUnmet(const std::function<bool(const PeepThought&)>& isGone);
    void CheckWishes();

    // Of text keys: {0} is one of the three words, {1} the id of the need or of the lot.
    std::string objectiveKeyFormat = "WISH_{0}_OBJECTIVE";
    std::string flavorKeyFormat = "WISH_{0}_{1}";
    std::string rewardsKeyFormat = "WISH_{0}_{1}_THANKS";
    std::string residentialNeeds = "HOME", businessNeeds = "SHOP", propertyUpgrade = "LOT";

    GameEntityPtr feature;
    std::shared_ptr<const PeepThoughtsSettingsModule> settings;
    PeepThoughtRules rules;
    Ref<SimulationCity> currentCity;
    Ref<ITutorialProxy> tutorials;
    InProgressPeepThoughts inProgress;
    std::vector<PeepThoughtKey> pendingBubbles;  // they wait for their place in the world
    std::vector<UniqueId> propertiesBlockedByHints;
    std::optional<PeepThoughtKey> lastFulfilled;  // isn't wished for again right away
    CountdownTimer generationTimer, restTimer;
    bool canProcessPeepThoughts = false;
    bool needsCheck = false;
    bool mayBeHopeless = false;  // a building may have taken the room for what would fulfil one
};

}  // namespace Velmora
