/*
 * Ranks properties by a pair of kind and unlock level, and sorts lists by that rank. The kind
 * comes from the tags of the id, the level from the unlock conditions of the entity. Compare and
 * Sort both go through RankOf, so they agree on the order.
 */
#include "world/properties/properties_comparer.h"

#include <algorithm>
#include <map>

#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "engine/maths/rounding.h"
#include "simulation/conditions/condition.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"

namespace Velmora {

namespace {

// Pairs compare their first part first, so the level matters only between properties of one kind.
auto RankOf(const GameEntity& property) {
    return std::pair(PropertiesComparer::GetPropertyTypeOrder(property.ContentId()),
                     PropertiesComparer::GetPropertyUnlockLevel(property));
}

}  // namespace

int PropertiesComparer::Compare(const GameEntity& first, const GameEntity& second) {
    const auto order = RankOf(first) <=> RankOf(second);
    // Turns the ordering into 1, 0 or -1: a greater first gives 1 - 0, a smaller one 0 - 1.
    return (order > 0) - (order < 0);
}

void PropertiesComparer::Sort(std::vector<GameEntityPtr>& properties) {
    // The map computes each rank once, and a multimap keeps equal keys in the order of insertion,
    // which makes the sort stable.
    std::multimap<std::pair<PropertyTypeOrder, int>, GameEntityPtr> ranked;
    for (const GameEntityPtr& property : properties) ranked.emplace(RankOf(*property), property);
    properties.clear();
    for (const auto& [rank, property] : ranked) properties.push_back(property);
}

// The enum's declaration order, Color, Utility, Railroad, is the sort order, so moving its values
// reorders the lists.
PropertiesComparer::PropertyTypeOrder PropertiesComparer::GetPropertyTypeOrder(const UniqueId& id) {
    if (id.Is(Tags::Utility)) return PropertyTypeOrder::Utility;
    if (id.Is(Tags::Railroad)) return PropertyTypeOrder::Railroad;
    return PropertyTypeOrder::Color;
}

// The first condition that settles the level wins. A level of -1 sorts ahead of level 0 and above
// within its kind.
int PropertiesComparer::GetPropertyUnlockLevel(const GameEntity& property) {
    const auto is = [](Tag tag, const UniqueId& id) { return UniqueId::Match(tag, id).MatchExactly(); };
    const ConditionSet* conditions = property.Require<UnlockabilityModule>().GetConditionSet();
    if (!conditions) return -1;
    for (const auto& condition : conditions->Conditions()) {
        if (is(Tags::Reach, condition->TargetVerb()) && is(Tags::CityLevel, condition->TargetGoal()))
            return Truncate<int>(condition->TargetValue());
        if (is(Tags::GameStart, condition->TargetVerb())) return -1;
    }
    DebugTools::LogError(
        "<PropertiesServiceProvider-PropertiesComparer> Could not find UnlockLevel for Property {0}",
        property.ContentId());
    return -1;
}

}  // namespace Velmora
