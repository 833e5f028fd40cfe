/*
 * Decides which wish a citizen may utter next. SetContent sorts the content into rules by kind and
 * characters by city. Generate then tries the kinds in random order, and TryRules goes through
 * rules, lots and the candidates that a rule allows on a lot, until one passes every check. A
 * candidate has only its key, building, need and required increase; TryRules adds the lot, the
 * starting amount and the rule. The Candidates overloads share one signature, so that the template
 * can call the one that fits its rule.
 */
#include "features/citizens/wishes/peep_thought_rules.h"

#include "core/ids/consts_filter.h"
#include "core/ids/unique_id.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/citizens/peep_thoughts_modules.h"

namespace Velmora {

namespace {

// Keeps just the city part of an id; the result is empty where the id names no city.
UniqueId CityOf(const UniqueId& id) {
    return UniqueId::Filter(Tags::CityName, id);
}

// Where less is missing than the wish asks for, nothing could ever fulfil it.
template <class Rule>
bool Applies(const Rule& rule, std::uint32_t part, std::uint32_t whole) {
    // As floats the difference can go below zero, where unsigned numbers would wrap around. The
    // check for a positive whole comes first and guards the divisions. With 30 of 100, an increase
    // of 10 and shares from 0.2 to 0.5, 70 is missing and 0.3 lies in range, so the rule applies;
    // at exactly 0.5 it would not.
    const auto filled = static_cast<float>(part), full = static_cast<float>(whole);
    return full > 0 && full - filled >= rule.MinIncreaseCount() && filled / full >= rule.MinPercentage() &&
           filled / full < rule.MaxPercentage();
}

// --- what a rule allows on a lot, in the order in which it is to be tried ---

std::vector<PeepThought> Candidates(const PeepThoughtsResidentialNeedsModule& rule,
                                    SimulationProperty& property, const ServedNeeds& served) {
    std::vector<PeepThought> candidates;
    SimulationBuildings buildings = property.Buildings();
    // Shuffling works on a copy, so the lot's own order of buildings is left alone.
    Shuffle(buildings);
    for (const auto& building : buildings) {
        if (building->BuildingNeedUsage() != NeedUsage::Consume) continue;
        std::vector<SimulationNeed> needs = building->Needs();
        Shuffle(needs);
        for (const SimulationNeed& need : needs) {
            // A home that once got more than it gets now is passed over: with a record of 40 and
            // 25 at present there is no wish, while with 25 and 25 there may be one.
            if (!Applies(rule, need.NeedCurrentValue(), need.NeedTotalMaxValue()) ||
                served.MostOf(building->GetUniqueId(), need.GetUniqueId()) > need.NeedCurrentValue())
                continue;
            candidates.push_back(
                {.key = {PeepThoughtKind::ResidentialNeeds, property.GetUniqueId(), building->GetUniqueId()},
                 .building = building,
                 .needId = need.GetUniqueId(),
                 .minIncreaseCount = rule.MinIncreaseCount()});
        }
    }
    return candidates;
}

std::vector<PeepThought> Candidates(const PeepThoughtsBusinessNeedsModule& rule, SimulationProperty& property,
                                    const ServedNeeds& served) {
    struct Supply {
        std::shared_ptr<SimulationBuilding> first;
        std::uint32_t sum = 0, mostUsed = 0;
    };
    // Needs are summed over the whole lot, what the shops supply apart from what the homes
    // consume, because a shop's wish is about the lot and not about one building.
    OrderedMap<UniqueId, Supply> supplied;
    OrderedMap<UniqueId, std::uint32_t> consumed;
    for (const auto& building : property.Buildings()) {
        for (const SimulationNeed& need : building->Needs()) {
            if (building->BuildingNeedUsage() == NeedUsage::Consume) {
                consumed[need.GetUniqueId()] += need.NeedCurrentValue();
                continue;
            }
            // An entry is made only for the first shop with that need, which therefore stays the
            // wish's building; later shops just add to the sum.
            Supply& supply = supplied.try_emplace(need.GetUniqueId(), Supply{building}).first->second;
            supply.sum += need.NeedCurrentValue();
            supply.mostUsed =
                std::max(supply.mostUsed, served.MostOf(building->GetUniqueId(), need.GetUniqueId()));
        }
    }
    std::vector<PeepThought> candidates;
    for (const auto& [needId, supply] : supplied) {
        const bool isUsed = consumed.contains(needId);
        // With shops supplying 30 and 20 and homes consuming 20, the share is 20 of 50, or 0.4.
        // Where no home on the lot has the need at all, the share isn't checked and the wish may
        // come up whatever the rule's limits are.
        if (isUsed && !Applies(rule, consumed.at(needId), supply.sum)) continue;
        // The record is the highest of any one shop, not a sum. It is held against what the homes
        // consume now, or against 0 if none of them has the need.
        if (supply.mostUsed > (isUsed ? consumed.at(needId) : 0)) continue;
        candidates.push_back({.key = {PeepThoughtKind::BusinessNeeds, property.GetUniqueId()},
                              .building = supply.first,
                              .needId = needId,
                              .minIncreaseCount = rule.MinIncreaseCount()});
    }
    return candidates;
}

std::vector<PeepThought> Candidates(const PeepThoughtsPropertyUpgradeModule& rule,
                                    SimulationProperty& property, const ServedNeeds&) {
    const UniqueId id = property.GetUniqueId();
    const auto fill = static_cast<float>(property.GetMaxRentFillRateInSeconds());
    // The lot must have at least as many levels left as the wish asks for: with 2 left, a rule
    // that wants 3 gives nothing. The limits of the rent's fill time are both inclusive.
    if (std::cmp_less(property.GetLevelCountUntilMaxLevel(), rule.MinUpgradeCount()) ||
        fill < rule.MinRentFillInSeconds() || fill > rule.MaxRentFillInSeconds() ||
        ConstsFilter::IsUtilityOrRailroad(id))
        return {};
    return {{.key = {PeepThoughtKind::PropertyUpgrade, id},
             .minIncreaseCount = static_cast<float>(rule.MinUpgradeCount())}};
}

// The tables may hold such rules, but no citizen asks the player to travel.
std::vector<PeepThought> Candidates(const PeepThoughtsTravelModule&, SimulationProperty&,
                                    const ServedNeeds&) {
    return {};
}

template <class Rule>
bool Take(const GameEntityPtr& entity, std::vector<std::shared_ptr<Rule>>& rules) {
    Rule* rule = entity->GetModule<Rule>();
    // The pointer leads to the module but shares ownership of the entity, so the entity lives as
    // long as its rule is listed.
    if (rule) rules.emplace_back(entity, rule);
    return rule != nullptr;
}

}  // namespace

void PeepThoughtRules::SetContent(const std::vector<GameEntityPtr>& entities) {
    residentialNeeds.clear();
    businessNeeds.clear();
    propertyUpgrade.clear();
    travel.clear();
    charactersPerCity.clear();
    for (const GameEntityPtr& entity : entities) {
        // The first kind that fits takes the entity, so it lands in one list at most. What is no
        // rule may still be a character.
        if (Take(entity, businessNeeds) || Take(entity, propertyUpgrade) || Take(entity, residentialNeeds) ||
            Take(entity, travel))
            continue;
        const auto* character = entity->GetModule<PeepThoughtsCharacterModule>();
        if (!character) continue;
        // The first need that names a city settles where the character lives, and the loop ends
        // there. A character without such a need is never chosen.
        for (const UniqueId& need : character->NeedIds()) {
            if (CityOf(need).IsEmpty()) continue;
            charactersPerCity[CityOf(need)].push_back(entity);
            break;
        }
    }
}

std::optional<PeepThought> PeepThoughtRules::Generate(Properties properties,
                                                      const InProgressPeepThoughts& open,
                                                      const std::optional<PeepThoughtKey>& last) {
    // Only upgrades are held to the lots on offer; with none on offer there is no upgrade wish.
    // The copy is needed because the other kinds still use the full list.
    Properties onOffer = properties;
    std::erase_if(onOffer, [this](const Ref<SimulationProperty>& property) {
        return std::ranges::count(lotsOnOffer, property->GetUniqueId()) == 0;
    });
    std::vector<std::function<std::optional<PeepThought>()>> generatePeepThoughtTypes{
        [&] { return TryRules(businessNeeds, properties, open, last); },
        [&] { return TryRules(propertyUpgrade, onOffer, open, last); },
        [&] { return TryRules(residentialNeeds, properties, open, last); },
        [&] { return TryRules(travel, properties, open, last); }};
    Shuffle(generatePeepThoughtTypes);
    for (const auto& generate : generatePeepThoughtTypes) {
        if (auto thought = generate()) return thought;
    }
    return std::nullopt;
}

bool PeepThoughtRules::CanBeFulfilled(const PeepThought& thought) const {
    if (thought.key.kind == PeepThoughtKind::PropertyUpgrade) return true;
    const bool isForHome = thought.key.kind == PeepThoughtKind::ResidentialNeeds;
    const auto& pools = thought.property->GetNeedPools();
    const auto pool = pools.find(thought.needId);
    // Customers come only while the shop stands there.
    if (!isForHome && (pool == pools.end() || pool->second.NeedProvided() == 0)) return false;
    // The two sides need each other's cards: a home is helped by a business, a shop by a
    // residential building.
    return helpfulCards.CanBring(thought.minIncreaseCount, thought.needId, thought.key.property,
                                 isForHome ? GameEntityTypes::Business : GameEntityTypes::Residential);
}

template <class Rule>
std::optional<PeepThought> PeepThoughtRules::TryRules(std::vector<std::shared_ptr<Rule>>& rules,
                                                      Properties& properties,
                                                      const InProgressPeepThoughts& open,
                                                      const std::optional<PeepThoughtKey>& last) {
    ShuffleWeighted(rules);
    for (const auto& rule : rules) {
        Shuffle(properties);
        for (const Ref<SimulationProperty>& property : properties) {
            for (PeepThought& thought : Candidates(*rule, *property, served)) {
                // The lot has to be set before the checks and the reading below, as CanBeFulfilled
                // and CurrentAmount go through it.
                thought.property = property;
                // Keys don't contain the need, so a lot with an open shop wish gets no second one,
                // even for another need. The character found here is not kept; the call just makes
                // sure that somebody can speak.
                if (thought.key == last || open.Find(thought.key) || !ChooseCharacter(thought) ||
                    !CanBeFulfilled(thought))
                    continue;
                // Read as late as possible, since progress is the rise above this number.
                thought.startingAmount = thought.CurrentAmount();
                // Leads back from the module to its entity while sharing ownership, so the wish
                // keeps its rule alive even if SetContent replaces the lists.
                thought.rule = GameEntityPtr(rule, &rule->Owner());
                return thought;
            }
        }
    }
    return std::nullopt;
}

GameEntityPtr PeepThoughtRules::ChooseCharacter(const PeepThought& thought) const {
    // An upgrade has no need, so its city comes from the lot and every character there may speak.
    // As the choice is random, two calls for the same wish can name different citizens.
    const bool isAboutNeed = !thought.needId.IsEmpty();
    const auto city = charactersPerCity.find(CityOf(isAboutNeed ? thought.needId : thought.key.property));
    if (city == charactersPerCity.end()) return nullptr;
    std::vector<GameEntityPtr> speakers = city->second;
    std::erase_if(speakers, [&](const GameEntityPtr& citizen) {
        return isAboutNeed &&
               !citizen->Require<PeepThoughtsCharacterModule>().NeedIds().contains(thought.needId);
    });
    return speakers.empty() ? nullptr : RandomSelect(speakers);
}

}  // namespace Velmora
