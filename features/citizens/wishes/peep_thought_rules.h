#pragma once

#include <optional>

#include "engine/base/ordered_map.h"
#include "features/citizens/wishes/helpful_cards.h"
#include "features/citizens/wishes/in_progress_peep_thoughts.h"
#include "features/citizens/wishes/served_needs.h"

namespace Velmora {

class PeepThoughtsBusinessNeedsModule;
class PeepThoughtsPropertyUpgradeModule;
class PeepThoughtsResidentialNeedsModule;
class PeepThoughtsTravelModule;

// What citizens may wish for, and who can say it. The rules hold in every city; the citizens live in one.
class PeepThoughtRules {
public:
    using Properties = std::vector<Ref<SimulationProperty>>;

    void SetContent(const std::vector<GameEntityPtr>& entities);

    // Lots are upgraded at the auction house, so citizens ask for what it offers.
    std::vector<UniqueId> lotsOnOffer;

    // Nobody asks for what he has had before: putting a building back would fulfil that.
    ServedNeeds served;

    // Nor for what the player has no room or no card for.
    HelpfulCards helpfulCards;
    bool CanBeFulfilled(const PeepThought& thought) const;

    // A new wish on one of these lots, and another one than the last. Kinds, lots, buildings and needs are tried in
    // a random order, the rules of a kind by their weights.
    std::optional<PeepThought> Generate(Properties properties, const InProgressPeepThoughts& open,
                                        const std::optional<PeepThoughtKey>& last);

    // Any citizen of the wish's city who talks about its need, if it has one.
    GameEntityPtr ChooseCharacter(const PeepThought& thought) const;

private:
    template <class Rule>
    std::optional<PeepThought> TryRules(std::vector<std::shared_ptr<Rule>>& rules, Properties& properties,
                                        const InProgressPeepThoughts& open,
                                        const std::optional<PeepThoughtKey>& last);

    std::vector<std::shared_ptr<PeepThoughtsResidentialNeedsModule>> residentialNeeds;
    std::vector<std::shared_ptr<PeepThoughtsBusinessNeedsModule>> businessNeeds;
    std::vector<std::shared_ptr<PeepThoughtsPropertyUpgradeModule>> propertyUpgrade;
    std::vector<std::shared_ptr<PeepThoughtsTravelModule>> travel;
    OrderedMap<UniqueId, std::vector<GameEntityPtr>> charactersPerCity;
};

}  // namespace Velmora
