/*
 * Decides by its id which provider takes a reward. RewardService asks the providers in turn, and
 * the first whose IsRelevant accepts the reward gets it. GetCollectedRewardMessage then makes one
 * request for each provider and container, which gathers the rewards that follow. The pack
 * provider adds notices, and the card provider adds the city.
 */
#include "simulation/rewards/reward_providers.h"

#include "core/actions/game_action_message.h"
#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "messages/analytics_events.h"

namespace Velmora {

// Needs both tags: an ad without the second is left to the other providers and to the last check
// in RewardService::Pack.
bool IgnorableAdRewardServiceProvider::IsRelevant(const Reward& reward) const {
    return reward.id.Is(Tags::Ad) && reward.id.Is(Tags::IIgnorableReward);
}

bool RewardResourceServiceProvider::IsRelevant(const Reward& reward) const {
    return reward.id.Is(Tags::ICurrencyResource);
}
std::shared_ptr<CollectRewardRequest> RewardResourceServiceProvider::GetCollectedRewardMessage() const {
    return Message::Create<CollectResourceRewardRequest>();
}

bool RewardSoftCurrencyExchangeServiceProvider::IsRelevant(const Reward& reward) const {
    return reward.id.Is(Tags::ShopSoftCurrencyExchangeItem);
}
std::shared_ptr<CollectRewardRequest> RewardSoftCurrencyExchangeServiceProvider::GetCollectedRewardMessage()
    const {
    return Message::Create<CollectSoftCurrencyExchangeRewardRequest>();
}

bool RewardExperienceServiceProvider::IsRelevant(const Reward& reward) const {
    return reward.id.Is(ConstsFilter::ResourceExperience);
}
std::shared_ptr<CollectRewardRequest> RewardExperienceServiceProvider::GetCollectedRewardMessage() const {
    return Message::Create<CollectExperienceRewardRequest>();
}

bool RewardPackServiceProvider::IsRelevant(const Reward& reward) const {
    return reward.id.Is(Tags::Pack);
}
std::shared_ptr<CollectRewardRequest> RewardPackServiceProvider::GetCollectedRewardMessage() const {
    return Message::Create<CollectCardPackRewardRequest>();
}
bool RewardPackServiceProvider::IdentifyAndPack(CollectionMessages& messages, const Reward& reward,
                                                const UniqueId& source) {
    // Comes first so that a reward this provider doesn't take causes no notices.
    if (!RewardServiceProvider::IdentifyAndPack(messages, reward, source)) return false;
    // These packs skip only the Open action; the analytics event below is sent for them too. One
    // entry counts as 1, whatever its value.
    if (!reward.id.Is(ConstsFilter::FTUEPack) && !reward.id.Is(Tags::Orvane)) {
        GameActionMessage::Broadcast<Tags::Open>(Bus(), {reward.id}, 1);
    }
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsCardPackAwarded>(reward.id.RawValue(), source.RawValue()));
    return true;
}

bool RewardCardServiceProvider::IsRelevant(const Reward& reward) const {
    return !ConstsFilter::ExtractId(ConstsFilter::BuildingCards, reward.id).IsEmpty() ||
           reward.id.Is(Tags::Property);
}
std::shared_ptr<CollectRewardRequest> RewardCardServiceProvider::GetCollectedRewardMessage() const {
    const auto request = Message::Create<CollectCardRewardRequest>();
    // Read when the first card of a container is packed; later cards of that container share the
    // request and so its city.
    request->inventoryId = activeCityId;
    return request;
}

}  // namespace Velmora
