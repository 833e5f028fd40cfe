#include "simulation/modules/needs/need_module.h"

#include <algorithm>

namespace Velmora {

void NeedModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(needs);
    identifier.JoinBy<NeedData>(needsInfo, &NeedData::NeedUniqueIdT, IdentifierStatus::Optional);
}

ModuleInitResult NeedModule::Initialize(const CompositeContent&) {
    for (const auto& need : needs) {
        const auto info = std::ranges::find_if(
            needsInfo, [&](const auto& row) { return row->UniqueIdT() == need->NeedUniqueIdT(); });
        if (info != needsInfo.end()) dependencies.push_back({need, *info, Usage()});
    }
    return true;
}

}  // namespace Velmora
