/*
 * Grants shop content by sending messages and calls back when the answers are in.
 * SendRewardMessage splits the content into containers and counts their answers with a Completion;
 * Reward first looks a promotion up by id, and the response handler then unlocks and grants its
 * content the same way. The handlers set up in the constructor run the callback stored in the
 * original request, so a callback travels with its request and not in the handler.
 */
#include "features/shop/service/reward_handler.h"

#include "core/ids/unique_id.h"
#include "data/save/save_transaction.h"
#include "messages/content_access.h"
#include "messages/rewards.h"
#include "schema/database/packed_content.h"
#include "services/loading/loading_process_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/rewards/reward_module.h"

namespace Velmora {
namespace {

// Carries the callback along, so that the response handler can get it back through RequestAs.
struct GiftedPromotionRequest : GameEntityByIdRequest {
    RewardHandler::Done onGranted;
};

}  // namespace

Completion::Completion(std::function<void()> onComplete) : state(std::make_shared<State>()) {
    state->onComplete = std::move(onComplete);
}

std::function<void()> Completion::Expect(std::uint64_t calls) const {
    state->open += calls;
    // The count starts at 1, and Close takes that one away. With two containers it goes 1, 2, 3,
    // then Close makes it 2 and the two answers bring it to 0. Answers that arrive before Close
    // therefore can't complete it early.
    return [state = state] {
        if (--state->open == 0) state->onComplete();
    };
}

RewardHandler::RewardHandler(std::string_view source) : source(source) {
    On<StoreAvailableRewardResponse>(
        [](const ResponseMessage& response) { response.OriginalRequest()->OnProcessFinished(); });
    On<SaveDataResponse>([](const SaveDataResponse& response) {
        if (response.success) response.OriginalRequest()->OnProcessFinished();
    });
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& response) {
        const auto& request = response.RequestAs<GiftedPromotionRequest>();
        // The callback runs even though nothing was granted, so the caller isn't left waiting.
        if (response.content.empty()) {
            DebugTools::LogError("The promotion {0} doesn't exist", request.UniqueIds().front());
            return request.onGranted();
        }
        const ShopContent& content = response.content.front()->Require<RewardModule>().GetPackedContent();
        UnlockCards(content);
        SendRewardMessage(content, request.onGranted);
    });
}

bool RewardHandler::CanBeginTransaction() {
    return LoadingProcessService::Instance()->IsPlayable();
}

void RewardHandler::BeginTransaction() {
    Send(Synchronous(BeginSaveTransaction{.owner = this}));
}

void RewardHandler::CommitTransaction(Done onSaved) {
    CommitSaveTransactionRequest commit(this);
    commit.onProcessFinishedCallback = std::move(onSaved);
    Send(std::move(commit));
}

int RewardHandler::SendRewardMessage(const ShopContent& content, Done onGranted) {
    // A container is answered when the first of its packs is open, so each pack travels alone.
    std::vector<std::vector<Velmora::Reward>> containers(1);
    // Packs get a container per piece, and everything else shares the first one. For 50 coins and
    // 3 packs there are four containers, and 3 is returned.
    for (const auto& entry : content) {
        const UniqueId id = entry->CardUniqueIdT();
        if (id.Is(Tags::Pack)) {
            containers.insert(containers.end(), entry->quantity, {{id, 1}});
        } else {
            containers.front().push_back({id, entry->quantity});
        }
    }
    const int packs = static_cast<int>(containers.size()) - 1;
    if (packs > 0) Send(PreloadCardPackOpeningCeremony{.numPacksToOpen = packs});

    const Completion granted(std::move(onGranted));
    for (const auto& rewards : containers) {
        // The shared container stays empty when the content is nothing but packs. With no content
        // at all, Close calls back at once.
        if (rewards.empty()) continue;
        auto request = RewardContainerOf<StoreAvailableRewardRequest>(source, rewards);
        request.onProcessFinishedCallback = granted.Expect();
        Send(std::move(request));
    }
    granted.Close();
    return packs;
}

void RewardHandler::UnlockCards(const ShopContent& content) {
    for (const auto& entry : content) {
        if (entry->CardUniqueIdT().Is(Tags::Building) || entry->CardUniqueIdT().Is(Tags::Property))
            Send(ForceUnlock{.gameEntityId = entry->CardUniqueIdT()});
    }
}

void RewardHandler::Reward(const UniqueId& promotion, Done onGranted) {
    GiftedPromotionRequest request;
    request.Init(TagMatchResultType::Equal);
    request.UniqueIds() = {promotion};
    request.onGranted = std::move(onGranted);
    Send(std::move(request));
}

}  // namespace Velmora
