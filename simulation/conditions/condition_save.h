#pragma once

#include <vector>

#include "core/ids/unique_id.h"

namespace Velmora {

class ConditionSet;

// Between conditions and their records. Record is ConditionSetSave or AchievementConditionSetSave; a set has
// one for each condition, in its order.
namespace ConditionSaveExtensions {

template <class Record>
std::vector<Record> Save(const ConditionSet& set);

// A condition without a record gets full progress, but keeps its result. Records without a condition are
// logged with the owner's id.
template <class Record>
void LoadFrom(ConditionSet& set, const std::vector<Record>& records, const UniqueId& owner);

}  // namespace ConditionSaveExtensions

}  // namespace Velmora
