/*
 * Turns pack rewards and gifts into granted rewards, through a queue with one entry for each
 * single pack. ProcessRequestQueued takes the next entry, the pack entity is looked up or reused,
 * GenerateRewards draws the content and sends it off to be granted, and the response closes the
 * pack and starts the next. The member opening carries the state across these messages. Each way
 * out must clear it and call ProcessRequestQueued again, or the queue stands still.
 */
#include "simulation/card_packs/card_pack_service.h"

#include "core/log/debug_tools.h"
#include "messages/cards.h"
#include "messages/player.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/ads/ad_modules.h"
#include "simulation/modules/card_packs/card_pack_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/rewards/reward_providers.h"

namespace Velmora {
namespace {

// A type of its own keeps the answer with the card pool apart from the answers to pack lookups,
// which arrive as the base type.
struct BuildingsAndPropertiesResponse : GameEntityByIdResponse {};

// Gifts name their amount from outside; no number may fill the memory.
constexpr std::uint64_t MostPacksAtOnce = 10'000;

}  // namespace

// An entity without an UnlockabilityModule counts as unlocked. The check runs on each call, so
// what was unlocked since the last pack is in the pool for the next.
std::vector<GameEntityPtr> CardPackServiceProvider::GetUnlockedEntities() const {
    std::vector<GameEntityPtr> unlocked;
    for (const GameEntityPtr& entity : currentEntityList) {
        const auto* unlock = entity->GetModule<UnlockabilityModule>();
        if (!unlock || unlock->Satisfied()) unlocked.push_back(entity);
    }
    return unlocked;
}

void CardPackService::OnAwake() {
    rewardProvider = &Object().Add<RewardCardServiceProvider>();
}

void CardPackService::SetupCommunicatorCallback() {
    On<PlayerSessionOpen>([this](const PlayerSessionOpen& session) {
        // Holds the queue until the list for the new session is there, so that no pack is drawn
        // from the former one.
        hasPool = false;
        Send(RequestEntities<BuildingsAndPropertiesResponse>(
            {UniqueId(session.context).AddTag(Tags::Building),
             UniqueId(session.context).AddTag(Tags::Property)},
            TagMatchResultType::MatchFull));
    });
    On<BuildingsAndPropertiesResponse>([this](const auto& response) {
        if (auto* provider = GetFirstValidProvider()) provider->SetCurrentEntityList(response.content);
        hasPool = true;
        ProcessRequestQueued();
    });
    On<GameLoadingGameplayNotice>([this] { Send(ActiveCityInventoryRequest{}); });
    On<CityInventoryResponse>([this](const CityInventoryResponse& response) {
        activeInventory = response.cityInventory;
        if (activeInventory) rewardProvider->SetActiveCityId(activeInventory->CityId());
    });
    On<GameLoadingSaveNotice>([this] { isPlayable = false; });
    On<GameLoadingFinishedNotice>([this] {
        isPlayable = true;
        ProcessRequestQueued();
    });

    On<CollectCardPackRewardRequest>([this](const auto& request) { QueuePacks(request, request.rewards); });
    // A gift becomes a list of one reward. GenerateRewards later recognises the request as a gift
    // and skips the ceremony.
    On<GiftCardPackRequest>([this](const auto& gift) { QueuePacks(gift, {{gift.packId, gift.amount}}); });
    On(&CardPackService::ProcessCardPackResponse);
    On(&CardPackService::OnCardPackResponseReceived);
    On(&CardPackService::OnCardPackOddsReportRequest);
}

void CardPackService::QueuePacks(const CollectCardPackRewardRequest& request,
                                 const std::vector<Reward>& packs) {
    // The open pack isn't done before the packs in it are answered, and they can't be opened before that.
    const bool isInOpenPack = opening && request.source == opening->pack.id;
    const std::size_t queuedBefore = cardPackRequests.size();
    std::vector<Reward> failures;
    for (const Reward& pack : packs) {
        if (pack.id.IsEmpty()) {
            DebugTools::LogError("Error: Pack unique id is not valid '{0}'", pack.id);
            failures.push_back(pack);
            continue;
        }
        // A reward with the value 3 becomes three entries that share one request. The limit holds
        // for each reward in the list: a value of 50,000 queues 10,000.
        cardPackRequests.insert(cardPackRequests.end(), std::min(pack.value, MostPacksAtOnce),
                                {pack.id, Keep(request), !isInOpenPack});
    }
    // Normally the answer comes when a queued pack has been opened. A request that queued nothing,
    // such as an empty list or an amount of 0, would never get one, so it is answered here.
    if (isInOpenPack || !failures.empty() || cardPackRequests.size() == queuedBefore) {
        Reply(request, {.failedCollect = std::move(failures)});
    }
    ProcessRequestQueued();
}

// Called whenever one of these conditions may have changed. It does nothing until all of them
// hold, so extra calls do no harm.
void CardPackService::ProcessRequestQueued() {
    if (opening || cardPackRequests.empty() || !hasPool || !isPlayable) return;
    // The pack has to be marked as open before the lookup is sent, because ProcessCardPackResponse
    // drops an answer that finds nothing open.
    opening.emplace(std::move(cardPackRequests.front()));
    cardPackRequests.pop_front();

    const UniqueId id = opening->pack.id;
    if (cardPacksPooled.contains(id)) return GenerateRewards(cardPacksPooled.at(id));
    Send(Synchronous(RequestEntities({id})));
}

void CardPackService::ProcessCardPackResponse(const GameEntityByIdResponse& response) {
    if (!opening) return;
    if (response.content.empty()) {
        DebugTools::LogError("Error: Pack '{0}' not found", opening->pack.id);
        return CardPackProcessFailed();
    }
    const GameEntityPtr& pack = response.content.front();
    if (pack->Type() != GameEntityTypes::CardPack || !pack->GetModule<CardPackModule>()) {
        DebugTools::LogError("Error: '{0}' is not a card pack", opening->pack.id);
        return CardPackProcessFailed();
    }
    // Kept so that the next pack with this id goes to GenerateRewards without a lookup.
    cardPacksPooled.try_emplace(pack->ContentId(), pack);
    GenerateRewards(pack);
}

std::vector<GameEntityPtr> CardPackService::Pool() const {
    const CardPackServiceProvider* provider = GetFirstValidProvider();
    return provider ? provider->GetUnlockedEntities() : std::vector<GameEntityPtr>();
}

void CardPackService::GenerateRewards(const GameEntityPtr& pack) {
    auto& cardPack = pack->Require<CardPackModule>();
    const auto& rewardModule = pack->Require<RewardModule>();
    // Set for each opening, also for a pack that is reused, since the unlocked entities may have
    // changed in between.
    cardPack.SetEntityPool(Pool());
    auto container = rewardModule.GetRewardRequest<StoreAvailableRewardRequest>();
    container.rewardImmediately = true;

    lastReport = cardPack.GenerationReport();
    lastReport->scriptedRewards = rewardModule.Rewards();
    lastReport->totalRewards = container.Rewards();

    opening->skipCeremony = cardPack.CanSkipCeremony() || opening->pack.request->As<GiftCardPackRequest>();
    auto& ceremony = opening->ceremony;
    ceremony.packId = pack->ContentId();
    ceremony.activeInventory = activeInventory;
    ceremony.rewardsToDisplay = container.Rewards();
    // Before the grant, or no card would ever show as new.
    for (const Reward& reward : container.Rewards()) {
        // A card that the player doesn't own gets no entry, while one owned twice is noted with 2.
        if (!activeInventory || !activeInventory->AllCards().contains(reward.id)) continue;
        const auto& card = activeInventory->AllCards().at(reward.id)->Require<CardModule>();
        ceremony.previousCardCopies[reward.id] = card.CopiesCount();
    }
    if (const auto* extra = pack->GetModule<AdExtraRewardModule>(); extra && !extra->IsEmpty()) {
        ceremony.adExtraRewardModule = {pack, extra};
    }
    // Comes last because the response handler takes opening away: the ceremony must be complete by
    // then. The container is moved from here, so the report and the ceremony took their copies
    // above.
    Send(Synchronous(std::move(container)));
}

void CardPackService::OnCardPackResponseReceived(const StoreAvailableRewardResponse& response) {
    // Rewards are also requested elsewhere, for example by the debug page, and a response that
    // finds no open pack is ignored.
    if (!opening) return;
    // Cleared before any message goes out. A receiver may queue more packs and so open the next
    // one at once, while this one lives on in the local copy.
    Opening done = *std::exchange(opening, std::nullopt);
    // What couldn't be granted must not be shown, so every displayed reward with a failed id is
    // taken out.
    for (const Reward& failure : response.failures) {
        std::erase_if(done.ceremony.rewardsToDisplay,
                      [&](const Reward& shown) { return shown.id == failure.id; });
    }
    if (!done.skipCeremony) Broadcast(Synchronous(std::move(done.ceremony)));
    if (done.pack.needsAnswer) Reply(*done.pack.request, {});
    Broadcast(Synchronous(RewardProcessedMessage{.source = done.pack.request->source}));
    ProcessRequestQueued();
}

// Needs an open pack, as it reads opening without a check. The failure is reported with the amount
// 1 because each queue entry stands for one pack.
void CardPackService::CardPackProcessFailed() {
    const QueuedPack pack = std::exchange(opening, std::nullopt)->pack;
    if (pack.needsAnswer) Reply(*pack.request, {.failedCollect = {{pack.id, 1}}});
    ProcessRequestQueued();
}

void CardPackService::OnCardPackOddsReportRequest(const CardPackOddsReportRequest& request) {
    if (!request.cardPack) return Reply(request, {});
    // Uses the same pool as a real opening, so the odds are those for what is unlocked now.
    request.cardPack->SetEntityPool(Pool());
    const auto report =
        std::make_shared<CardPackOddsReport>(request.cardPack->EvaluateOdds(request.iterations));
    Reply(request, {.report = report});
}

}  // namespace Velmora
