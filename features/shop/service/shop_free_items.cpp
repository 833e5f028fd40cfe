/*
 * Runs each free item through its cycle: a claim grants the content and restarts the countdown, a
 * video ad may follow as a bonus, and an ended countdown makes the item claimable again. Timer and
 * status requests are only queued by their handlers; Update answers them after it has looked at
 * the countdowns. Statuses and timers live in the shop's progress, while the flags for a running
 * ad or ceremony live in this object. Update has to be called once each frame, since it adds up
 * the frame times.
 */
#include "features/shop/service/shop_free_items.h"

#include "core/ids/consts_filter.h"
#include "features/shop/service/shop_service.h"
#include "messages/ceremonies.h"
#include "messages/content_access.h"
#include "messages/dialogs.h"
#include "messages/video_ads.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/shop_item_modules.h"

namespace Velmora {
namespace {

using Status = ShopTimedItemStatus;
constexpr double TimerUpdateSeconds = 0.5;

bool IsUnlockedAdFeature(const GameEntity& entity) {
    const auto* unlockability = entity.GetModule<UnlockabilityModule>();
    return ConstsFilter::WatchAdFreepack.Match(entity.ContentId()).MatchExactly() && unlockability &&
           unlockability->Satisfied();
}

void SayThatItRests(const ShopFreeItemClaim& claim) {
    if (!claim.unavailablePopupTitleKey.empty())
        DirectNotification::SendDefault(claim.unavailablePopupTitleKey);
}

}  // namespace

ShopFreeItems::ShopFreeItems(ShopServiceProvider& shop) : shop(shop) {
    On<GameLoadingFinishedNotice>(
        [this] { Send(RequestEntities({ConstsFilter::WatchAdFreepack}, TagMatchResultType::MatchExact)); });
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& response) {
        for (const auto& entity : response.content)
            isWatchAdForFreePackAvailable |= IsUnlockedAdFeature(*entity);
    });
    On<UnlockabilitySatisfied>([this](const auto& unlocked) { OnFeatureUnlocked(*unlocked.gameEntity); });
    On<GameLoadingChangeContextNotice>([this] { videoAdConfirmations.clear(); });

    // Kept for Update, which refreshes the countdowns first, so the answer doesn't carry a status
    // that has run out.
    On<ShopFreePackTimerRequestMessage>(
        [this](const auto& request) { timerRequests.push_back(Keep(request)); });
    On<RequestShopFreePackStatus>(
        [this](const auto& request) { statusRequests.push_back(request.freePackUniqueId); });
    On<ShopForceUpdateRequestMessage>(&ShopFreeItems::UpdateFreePackTimers);
    On<ActiveCeremonyStarted>(&ShopFreeItems::ExpectCeremony);
    On<AllCeremoniesCompleted>([this] {
        isAnyCeremonyActive = false;
        DispatchAllFreePackStatusBroadcast();
    });

    On(&ShopFreeItems::OnClaim);
    On(&ShopFreeItems::OnBonusAdStatus);
    On(&ShopFreeItems::OnAdClaim);
    On<ShopRequestDiamondsVideoAdMessage>([this](const ShopRequestDiamondsVideoAdMessage& request) {
        if (const auto* item = Items().TryGetShopTimedItem(request.packId)) PlayAd(request.packId, *item);
    });
    On(&ShopFreeItems::OnAdEnded);
}

ShopTimedItemController& ShopFreeItems::Items() const {
    return shop.Progress().timedItemController;
}

std::shared_ptr<ShopFreeTimedItemModule> ShopFreeItems::FindModule(const UniqueId& id) const {
    if (!shop.ShopData()) return nullptr;
    const auto& modules = shop.ShopData()->shopFreeTimedItemModules;
    const auto found =
        std::ranges::find_if(modules, [&](const auto& each) { return each->GetUniqueId() == id; });
    return found != modules.end() ? *found : nullptr;
}

void ShopFreeItems::Update() {
    ProcessMessages();
    if (!shop.IsPlaying()) return;
    freePackTimerUpdate += Application::Current().GetClock().UnscaledDeltaTime();
    // With frames of 0.2 seconds the sum passes 0.5 on the third one, at 0.6. A waiting request
    // forces the refresh at once.
    if (freePackTimerUpdate > TimerUpdateSeconds || !timerRequests.empty() || !statusRequests.empty())
        UpdateFreePackTimers();

    for (const auto& request : std::exchange(timerRequests, {})) {
        // A timer request creates the item if it is new and so gets a reply; a status request for
        // an unknown item stays silent.
        const ShopTimedItemData& item = Items().GetOrAdd(request->itemId);
        Reply(*request, {.itemId = request->itemId, .timer = item.timer, .status = item.status});
    }
    for (const UniqueId& id : std::exchange(statusRequests, {})) BroadcastStatus(id);
    if (!isAnyCeremonyActive && !videoAdConfirmations.empty()) {
        Send(ShowVideoAdConfirmationPopup{.shopFreeTimedPackId = videoAdConfirmations.front()});
        videoAdConfirmations.pop_front();
    }
}

// --- status ---

void ShopFreeItems::UpdateFreePackTimers() {
    freePackTimerUpdate = 0;
    // While an ad plays no item turns Available, since OnAdEnded is still to set the status of the
    // one it belongs to.
    if (isAdPlaying || !shop.IsPlaying()) return;
    for (auto& [city, items] : Items().shopTimedItemsPerCity) {
        for (auto& [id, item] : items) {
            if (const auto module = FindModule(id))
                item.timer->LimitTo(static_cast<int>(module->CooldownPeriodEpoch()));
            // This also replaces VideoAdAvailable: once the countdown ends, the free claim takes
            // the place of an unused bonus video. The change isn't broadcast here.
            if (item.timer->TimeReached()) item.status = Status::Available;
        }
    }
}

void ShopFreeItems::BroadcastStatus(const UniqueId& id) {
    if (const ShopTimedItemData* item = Items().TryGetShopTimedItem(id)) {
        Broadcast(ShopTimedItemStatusBroadcast{
            .timedItemUniqueId = id, .timedItemStatus = item->status, .timer = item->timer});
    }
}

void ShopFreeItems::DispatchAllFreePackStatusBroadcast() {
    if (!shop.IsPlaying()) return;
    ShopAllFreeItemStatusBroadcast all;
    for (const auto& [id, item] : Items().GetShopTimedItemsCopy()) all.freeItemStatuses[id] = item.status;
    Broadcast(std::move(all));
}

void ShopFreeItems::SetStatus(const UniqueId& id, Status status) {
    // Written first, because both broadcasts read the status back from the items.
    Items().GetOrAdd(id).status = status;
    BroadcastStatus(id);
    DispatchAllFreePackStatusBroadcast();
    Broadcast(MandatorySaveMessage{});
}

void ShopFreeItems::OnFeatureUnlocked(const GameEntity& entity) {
    // The exchange runs only for a satisfied ad feature and lets the first unlock through; later
    // ones find the flag set and stop.
    if (!IsUnlockedAdFeature(entity) || std::exchange(isWatchAdForFreePackAvailable, true)) return;
    if (!shop.IsPlaying()) return;
    const ShopTimedItemData* pack = Items().TryGetShopTimedItem(ConstsFilter::ShopFreeTimedItem_FreePack);
    if (pack && pack->status == Status::OnCooldown)
        SetStatus(ConstsFilter::ShopFreeTimedItem_FreePack, Status::VideoAdAvailable);
}

// --- claims ---

void ShopFreeItems::OnClaim(const ShopTryClaimFreePackMessage& claim) {
    ShopTimedItemData* item = Items().TryGetShopTimedItem(claim.packId);
    const auto module = FindModule(claim.packId);
    if (!item || !module || !RewardHandler::CanBeginTransaction()) return;
    // The popup that offers the bonus video may have stayed open until the countdown ended.
    const bool isForVideoOnly = claim.packedContent.empty();
    // An empty claim on an Available item grants nothing; it falls through to the broadcast below,
    // which tells the present status.
    if (item->status == Status::Available && !isForVideoOnly) {
        Grant(*module, *item);
    } else if (item->status == Status::VideoAdAvailable) {
        PlayAd(claim.packId, *item);
    } else if (item->status == Status::OnCooldown) {
        SayThatItRests(claim);
    }
    BroadcastStatus(claim.packId);
}

void ShopFreeItems::Grant(const ShopFreeTimedItemModule& module, ShopTimedItemData& item) {
    // Status and countdown change before Deliver, because Deliver broadcasts all statuses and
    // would otherwise still send Available. The countdown starts with the free claim: with a
    // cooldown of 3600 seconds, a bonus video not used by then gives way to the next free claim.
    const bool offersAd = isWatchAdForFreePackAvailable;
    const UniqueId ad = Items().GetVideoAdId(module.GetUniqueId());
    item.status = offersAd ? Status::VideoAdAvailable : Status::OnCooldown;
    item.timer->SetCountdownDuration(static_cast<int>(module.CooldownPeriodEpoch()));
    shop.GetPurchases().Deliver(module.Owner().Require<RewardModule>().GetPackedContent(),
                                [this, offersAd, ad] {
                                    // Asked only once the content is granted; OnBonusAdStatus
                                    // takes the answer and queues the popup or ends the offer.
                                    if (offersAd) Send(GetVideoAdStatusRequest{.videoAdId = ad});
                                });
    if (offersAd) Send(RegisterPendingVideoAdMessage{.videoAdId = ad});
}

void ShopFreeItems::OnBonusAdStatus(const GetVideoAdStatusResponse& response) {
    const UniqueId id = ShopTimedItemController::GetPackId(response.videoAdId);
    // Any status but Available ends the offer, and the countdown started by Grant runs on.
    response.adStatus == VideoAdStatus::Available ? videoAdConfirmations.push_back(id)
                                                  : SetStatus(id, Status::OnCooldown);
}

// Always answered: the button blocks all touches until then.
void ShopFreeItems::OnAdClaim(const ShopTryClaimAdRequestMessage& claim) {
    ShopTimedItemData* item = Items().TryGetShopTimedItem(claim.packId);
    const auto module = FindModule(claim.packId);
    if (!item || !module || isAdPlaying || item->status == Status::OnCooldown) {
        if (item && item->status == Status::OnCooldown) SayThatItRests(claim);
        return Reply(claim, {.packId = claim.packId, .success = false});
    }
    // Kept until OnAdEnded, which replies with the ad's result. An ad claim restarts the
    // countdown, unlike a video started through OnClaim.
    adClaim = Keep(claim);
    item->status = Status::OnCooldown;
    item->timer->SetCountdownDuration(static_cast<int>(module->CooldownPeriodEpoch()));
    PlayAd(claim.packId, *item);
}

// The ad grants its reward itself.
void ShopFreeItems::PlayAd(const UniqueId& id, const ShopTimedItemData& item) {
    // One ad at a time: a second call returns without a sound or a request, and the flag stays set
    // until OnAdEnded.
    if (std::exchange(isAdPlaying, true)) return;
    adSound = AudioService::Post("Evt_Whoosh");
    Send(PlayVideoAdRequest{.videoAdId = Items().GetVideoAdId(id), .cooldownTimerOverride = item.timer});
}

void ShopFreeItems::OnAdEnded(const PlayVideoAdResponse& response) {
    isAdPlaying = false;
    AudioService::Stop(adSound);
    // Empty when the ad was started by OnClaim or by the diamonds request, which get no reply.
    // Taking it out keeps it from being answered twice.
    if (const auto claim = std::exchange(adClaim, nullptr))
        Reply(*claim, {.packId = claim->packId, .success = response.isSuccess});
    // A failed ad leaves the video on offer, so the player can try again until the countdown ends.
    SetStatus(ShopTimedItemController::GetPackId(response.videoAdId),
              response.isSuccess ? Status::OnCooldown : Status::VideoAdAvailable);
}

}  // namespace Velmora
