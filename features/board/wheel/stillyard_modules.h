#pragma once

#include <vector>

#include "core/services/service_provider.h"
#include "engine/base/ordered_set.h"
#include "messages/currency.h"
#include "schema/database/card_random_selection/weigthed_selection_entry.h"
#include "simulation/entities/module.h"

namespace Velmora {

struct StillyardCofferCards;
struct StillyardCofferScaling;
struct StillyardSlotSetup;
struct StillyardSpinCost;
struct StillyardWinOrdering;

// The prices of a day's spins.
class StillyardSetupModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    Currency GetClaimCurrency(int winIndex) const;  // the last price holds for all further spins

private:
    TableRows<StillyardSpinCost> costPerSpin;
};

// What a tax card is worth, or what each spin adds to the coffer.
class StillyardCardModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    Currency GetRewardCurrency(int level) const;

private:
    TableRow<StillyardCofferCards> cardInfo;
    TableRows<StillyardCofferScaling> resourceScalings;
};

// So many cards of a day's set, and the categories that they are drawn from.
struct StillyardSlotSetupProxy {
    UniqueId slotUniqueId;
    int slotCount = 0;
    TableRows<WeigthedSelectionEntry> weigthedEntries;
};

// How a city's set is put together. Of several, the one with the highest priority counts.
class StillyardSlotSetupModule final : public Module, public IPriority {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    int Priority() const override { return tier; }
    const std::vector<StillyardSlotSetupProxy>& SlotSetupProxies() const { return slotSetupProxies; }
    const OrderedSet<UniqueId>& IdentifiedFilters() const { return identifiedFilters; }
    // The heavier a card, the sooner it tends to be won.
    float GetWeightForEntityWinOrder(const GameEntity& card) const;

private:
    TableRows<StillyardSlotSetup> slotSetups;
    TableRows<WeigthedSelectionEntry> weigthedSelection;
    TableRows<StillyardWinOrdering> weigthedWinOrder;
    std::vector<StillyardSlotSetupProxy> slotSetupProxies;
    OrderedSet<UniqueId> identifiedFilters;
    int tier = 0;
};

}  // namespace Velmora
