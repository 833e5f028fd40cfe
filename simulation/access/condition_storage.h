#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "core/ids/unique_id.h"

namespace Velmora {

class ConditionSet;
class EvaluationParameters;
class GameEntity;

struct ConditionPair {
    UniqueId contentId;
    std::shared_ptr<ConditionSet> conditionSet;
    std::shared_ptr<GameEntity> gameEntity;
    UniqueId recordId;  // of the save record that keeps it
};

// Condition sets by content and by address, so that an action only costs as much as the sets that wait for
// exactly its verb and goals.
class ConditionStorage {
public:
    void Add(ConditionPair pair);
    const ConditionPair* Find(const UniqueId& contentId) const;
    const std::vector<ConditionPair>& Pairs() const { return pairs; }  // in the order in which they came

    // Returns those that the action has satisfied.
    std::vector<ConditionPair> TrySatisfy(const EvaluationParameters& parameters);

private:
    std::vector<ConditionPair> pairs;
    std::unordered_map<UniqueId, std::size_t> setPerId;
    std::unordered_map<std::uint64_t, std::vector<std::size_t>> addressToPairs;
};

}  // namespace Velmora
