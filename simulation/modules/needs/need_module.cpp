/*
 * Pairs each need of a card with the BasicInfos row of that need and stamps it with the usage that
 * the subclass reports. FindNeed later searches this list through the INeedDependent interface.
 */
#include "simulation/modules/needs/need_module.h"

#include <algorithm>

#include "simulation/entities/game_entity.h"

namespace Velmora {

const NeedDependency* FindNeed(const GameEntity& card, const UniqueId& need) {
    const auto* module = card.GetModule<INeedDependent>();
    if (!module) return nullptr;
    const auto& needs = module->GetNeedDependencies();
    const auto found = std::ranges::find(
        needs, need, [](const NeedDependency& dependency) { return dependency.data->NeedUniqueIdT(); });
    // The pointer goes into the module's own vector, so it must not outlive the card.
    return found == needs.end() ? nullptr : &*found;
}

void NeedModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(needs);
    identifier.JoinBy<NeedData>(needsInfo, &NeedData::NeedUniqueIdT, IdentifierStatus::Optional);
}

ModuleInitResult NeedModule::Initialize(const CompositeContent&) {
    for (const auto& need : needs) {
        const auto info = std::ranges::find_if(
            needsInfo, [&](const auto& row) { return row->UniqueIdT() == need->NeedUniqueIdT(); });
        // Usage is virtual; calling it here works because the subclass is fully constructed by
        // then.
        if (info != needsInfo.end()) dependencies.push_back({need, *info, Usage()});
    }
    return true;
}

}  // namespace Velmora
