/*
 * Takes the BasicInfos row straight from the content instead of joining it, fails when there is
 * none, and derives from the tier the rarity id that MatchRarity compares.
 */
#include "simulation/modules/info/info_module.h"

#include "core/ids/tag_bank.h"

namespace Velmora {

ModuleInitResult InfoModule::Initialize(const CompositeContent& content) {
    info = content.Get<BasicInfos>();
    if (!info) return false;
    rarityId.AddTag(GetRarityType(info->tier));
    return true;
}

}  // namespace Velmora
