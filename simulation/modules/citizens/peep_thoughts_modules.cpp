/*
 * Validates a citizen's row and turns its need texts into ids; it reads the row directly, so Join
 * must have filled it first.
 */
#include "simulation/modules/citizens/peep_thoughts_modules.h"

namespace Velmora {

ModuleInitResult PeepThoughtsCharacterModule::Initialize(const CompositeContent& content) {
    // Nothing and Max are both enum values that a row can hold but that stand for no usable
    // gender, so either one fails the module.
    if (Gender() == PeepThoughtsGenderType::Nothing || Gender() == PeepThoughtsGenderType::Max) {
        DebugTools::LogError("PeepThoughtsCharacter {0} has invalid gender", content.GetUniqueId());
        return false;
    }
    if (character->needIds.empty()) {
        DebugTools::LogError("PeepThoughtsCharacter {0} has no NeedIds", content.GetUniqueId());
        return false;
    }
    // The set keeps one entry for a need that the row lists twice.
    for (const std::string& need : character->needIds) needIds.insert(UniqueId(need));
    return true;
}

}  // namespace Velmora
