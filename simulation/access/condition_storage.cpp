/*
 * Keeps condition pairs in one growing list and indexes it twice, by content id and by condition
 * address. The indexes hold positions rather than pointers, which a reallocation of the list would
 * break. TrySatisfy visits only the positions listed under the action's address.
 */
#include "simulation/access/condition_storage.h"

#include "simulation/conditions/condition_set.h"

namespace Velmora {

void ConditionStorage::Add(ConditionPair pair) {
    const std::size_t index = pairs.size();
    // emplace keeps the first position when an id comes twice, so Find goes on returning the
    // earlier pair.
    setPerId.emplace(pair.contentId, index);
    for (const auto& condition : pair.conditionSet->Conditions()) {
        // Listed twice, a set would count one action twice.
        auto& listed = addressToPairs[condition->ConditionAddress()];
        if (listed.empty() || listed.back() != index) listed.push_back(index);
    }
    pairs.push_back(std::move(pair));
}

const ConditionPair* ConditionStorage::Find(const UniqueId& contentId) const {
    const auto found = setPerId.find(contentId);
    return found == setPerId.end() ? nullptr : &pairs[found->second];
}

std::vector<ConditionPair> ConditionStorage::TrySatisfy(const EvaluationParameters& parameters) {
    std::vector<ConditionPair> satisfied;
    const auto listed = addressToPairs.find(parameters.ConditionAddress());
    if (listed == addressToPairs.end()) return satisfied;
    for (const std::size_t index : listed->second) {
        ConditionSet& set = *pairs[index].conditionSet;
        // Skipping satisfied sets leaves the caller only those that this action completed.
        if (set.result.Satisfied()) continue;
        set.TrySatisfy(parameters);
        if (set.result.Satisfied()) satisfied.push_back(pairs[index]);
    }
    return satisfied;
}

}  // namespace Velmora
