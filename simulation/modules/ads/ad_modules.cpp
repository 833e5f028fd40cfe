/*
 * Binds entities to their ad tables and copies the ids of the extra rewards into a plain list at
 * initialisation.
 */
#include "simulation/modules/ads/ad_modules.h"

#include "schema/database/ad_extra_reward.h"
#include "schema/database/video_ad_cooldown_timer.h"

namespace Velmora {

void VideoAdCooldownModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(cooldownTimer);
}

void AdExtraRewardModule::Join(ICompositeIdentifier& identifier) {
    // The rows may be absent; the id list then stays empty and IsEmpty returns true.
    identifier.Join(adExtraRewards, IdentifierStatus::Optional);
}

ModuleInitResult AdExtraRewardModule::Initialize(const CompositeContent&) {
    for (const auto& row : adExtraRewards) adExtraRewardIds.emplace_back(row->rewardId);
    return true;
}

}  // namespace Velmora
