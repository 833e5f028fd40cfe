#include "simulation/rewards/reward_service.h"

#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"

namespace Velmora {

bool RewardServiceProvider::IdentifyAndPack(CollectionMessages& messages, const Reward& reward,
                                            const UniqueId& source) {
    if (!IsRelevant(reward)) return false;
    if (!messages.contains(this)) {
        const auto request = GetCollectedRewardMessage();
        if (!request) return true;
        request->source = source;
        messages.try_emplace(this, request);
    }
    messages.at(this)->rewards.push_back(reward);
    return true;
}

void RewardService::SetupCommunicatorCallback() {
    On<StoreAvailableRewardDirect>([this](const auto& direct) {
        StoreAvailableReward({direct, nullptr, direct.IsSynchronous()}, false);
    });
    On<StoreAvailableRewardRequest>([this](const auto& request) {
        StoreAvailableReward({request, Keep(request), request.IsSynchronous()}, request.rewardImmediately);
    });
    On(&RewardService::OnRewardAvailableReward);
    On(&RewardService::OnCollectRewardResponse);
    // What was granted between the last save and the clearing of wallet and cards would be lost.
    On<GameLoadingSaveNotice>([this] { isAwardingPaused = true; });
    On<GameLoadingPrerequisiteNotice>([this] { isAwardingPaused = false; });
}

void RewardService::OnUpdate() {
    AwardNextPendingContainer();
}

void RewardService::StoreAvailableReward(Container container, bool isUrgent) {
    for (const auto& provider : GetAllValidProviders()) {
        if (provider.ShouldRewardImmediately(container.content)) continue;
        // A mission offers its reward again each time its city is loaded; that isn't a second reward.
        const UniqueId source = container.content.RewardSource();
        storedRewards.insert_or_assign(source, std::move(container));
        return;
    }
    AddPending(std::move(container), isUrgent);
}

void RewardService::AddPending(Container container, bool isUrgent) {
    if (!isUrgent && !container.isSynchronous) return pendingRewards.push_back(std::move(container));
    // Goods that were paid for or claimed must be in the save that says so, however much else waits.
    pendingRewards.push_front(std::move(container));
    AwardNextPendingContainer();
}

void RewardService::OnRewardAvailableReward(const GrantAvailableReward& grant) {
    const auto stored = storedRewards.find(grant.rewardId);
    if (stored == storedRewards.end()) return;
    Container container = std::move(stored->second);
    storedRewards.erase(stored);
    container.isSynchronous |= grant.IsSynchronous();
    AddPending(std::move(container), grant.grantImmediately);
}

bool RewardService::Pack(CollectionMessages& messages, const Reward& reward, const UniqueId& source) {
    // A token is unlocked by its conditions, and an ad that names itself leaves the reward to its feature.
    if (reward.id.Is(Tags::PlayerToken)) return true;
    for (auto& provider : GetAllValidProviders()) {
        if (provider.IdentifyAndPack(messages, reward, source)) return true;
    }
    return reward.id == source && source.Is(Tags::Ad);
}

// May be entered again while it sends: the keeper of a reward can grant a container of its own.
void RewardService::AwardNextPendingContainer() {
    if (pendingRewards.empty() || isAwardingPaused) return;
    const Container container = std::move(pendingRewards.front());
    pendingRewards.pop_front();
    const UniqueId& source = container.content.RewardSource();

    const auto feedback = std::make_shared<CollectRewardFeedback>(container.request);
    const auto fail = [&](const Reward& reward) {
        DebugTools::LogError("Nobody takes the reward {0} of '{1}'", reward, source);
        feedback->failedRewards.push_back(reward);
    };
    CollectionMessages messages;
    for (const Reward& reward : container.content.Rewards()) {
        if (!Pack(messages, reward, source)) fail(reward);
    }

    std::vector<std::shared_ptr<CollectRewardRequest>> requests;
    for (const auto& [provider, request] : messages) {
        if (MessageService::Instance()->HasReceiver(*request)) {
            requests.push_back(request);
            if (container.request) feedbackResponseLookup.try_emplace(request, feedback);
        } else if (!request->As<CollectExperienceRewardRequest>()) {  // which is meant to change nothing
            std::ranges::for_each(request->rewards, fail);
        }
    }
    feedback->unanswered = requests.size();
    if (requests.empty() && container.request) Answer(*feedback);
    for (const auto& request : requests) {
        request->SetSynchronous(container.isSynchronous);
        Send(request);
    }
}

void RewardService::OnCollectRewardResponse(const CollectRewardResponse& response) {
    const auto found = feedbackResponseLookup.find(response.OriginalRequest());
    if (found == feedbackResponseLookup.end()) return;
    const auto feedback = found->second;
    feedbackResponseLookup.erase(found);
    std::ranges::copy(response.failedCollect, std::back_inserter(feedback->failedRewards));
    if (--feedback->unanswered == 0) Answer(*feedback);
}

void RewardService::Answer(const CollectRewardFeedback& feedback) {
    Reply(*feedback.source,
          Synchronous(StoreAvailableRewardResponse{.rewardSource = feedback.source->RewardSource(),
                                                   .failures = feedback.failedRewards}));
}

}  // namespace Velmora
