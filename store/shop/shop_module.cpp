/*
 * Takes a purchase or pity claim through Check, Pay, ShowAd where an ad is needed, and Grant. Each
 * step starts from the connector's answer to the one before, which may come at once or much later.
 * The callbacks share ownership of the Transaction, so a late answer still finds its flags and can
 * put money and goods right. Succeed and ReportFailure are the two ends, and Update and Close
 * force the second when an answer is missing.
 */
#include "store/shop/shop_module.h"

#include "core/util/safe_invoke.h"

namespace Velmora {

// The first group of fields is the request, the second its progress. The item is null until Check
// has found it, and HasPrice and Pity need it. isPaid stays set after a refund, which tells a late
// grant that the price has to be taken again.
struct ShopModule::Transaction {
    int shopId = 0;
    int itemId = 0;
    bool isPityClaim = false;
    ShopPromise promise;
    OnShopSuccess success;
    OnShopFailure failure;

    ShopItemPtr item;
    ShopContents content;
    double secondsLeft = AnswerTimeoutSeconds;
    bool isWatchingAd = false;
    bool isPaid = false;
    bool isGrantPending = false;
    bool hasEnded = false;

    // An item that needs an ad is paid for by watching it, whatever its cost says.
    bool HasPrice() const { return !isPityClaim && !item->NeedsAd() && item->GetCost() > FREE_COST; }
    const IShopPity& Pity() const {
        const auto* pity = dynamic_cast<const IShopPity*>(item.get());
        // Thrown inside a step, this is caught by the guard in Run and ends the claim with
        // GiveItemError.
        if (!pity) throw CastError(Format("The IShopItem {0} is no IShopPity", item->GetUniqueIDString()));
        return *pity;
    }
};

ShopModule::ShopModule(std::unique_ptr<IShopConnector> shopConnector) : connector(std::move(shopConnector)) {
    // The record may arrive after the module is gone, hence the Ref. It may also arrive inside
    // this call, before anyone can listen to playerShopDataLoaded, so listeners have to look at
    // GetPlayerShopData first.
    connector->InitializePlayerShopData([self = Ref(this)](std::shared_ptr<PlayerShopData> data) {
        if (!self) return;
        self->SetPlayerShopData(std::move(data));
        self->playerShopDataLoaded();
    });
}

ShopModule::~ShopModule() = default;

namespace {

struct RunningShop {
    Ref<ShopModule> shop;
};

}  // namespace

ShopModule* ShopModule::Running() {
    return Application::Current().Get<RunningShop>().shop.TryGet();
}

void ShopModule::BecomeRunning() {
    Application::Current().Get<RunningShop>().shop = this;
}

// --- the record ---

void ShopModule::SetPlayerShopData(std::shared_ptr<PlayerShopData> data) {
    // Someone may still hold the old record, and its changes must not trigger saves of the new
    // one.
    if (playerShopData) playerShopData->playerShopDataUpdated.RemoveAll(this);
    playerShopData = std::move(data);
    // With the latest time at its maximum, the next Update takes the clock for set back and clears
    // times in the future from the new record, too.
    latestTime = DateTime::Max();
    playerShopData->playerShopDataUpdated.Add(this, &ShopModule::SavePlayerShopData);
}

void ShopModule::ClearPlayerShopData() {
    SetPlayerShopData(PlayerShopData::EmptyAfter(playerShopData ? playerShopData->dataRevision : 0));
}

void ShopModule::SavePlayerShopData() {
    if (playerShopData) connector->SavePlayerShopData(playerShopData);
}

// Needs a loaded record. A maximum of 0 or less means no limit; with a maximum of 2, one paid and
// one free purchase together reach it.
bool ShopModule::IsLimitReached(int shopId, const IShopItem& item) const {
    const PlayerShopItemData record = playerShopData->GetPlayerShopItemData(shopId, item, GetServerTime());
    return item.GetMaxBuyCount() > 0 && record.CombinedCurrentPurchaseWindowCount() >= item.GetMaxBuyCount();
}

ShopItems ShopModule::GetAvailableShopItem(int shopId, bool filterMaxBuyCount, ShopItems memory) {
    if (filterMaxBuyCount && !playerShopData) return {};
    ShopItems offered = connector->GetAvailableItems(shopId, std::move(memory));
    if (!filterMaxBuyCount) return offered;
    // The first look at a shop opens a window for each of its items.
    const std::shared_ptr<PlayerShopData> data = playerShopData;
    // Gathers the changes of the loop, so that the record is saved once and not for each item. The
    // copy of the pointer above keeps the record alive until the collector is gone.
    const PlayerShopData::Collector changes(*data);
    std::erase_if(offered, [&](const ShopItemPtr& item) {
        if (IsLimitReached(shopId, *item)) return true;
        playerShopData->TryStartShopItem(shopId, *item, GetServerTime());
        return false;
    });
    return offered;
}

void ShopModule::SendAnalyticsFirstShopInteraction() {
    if (analytics) analytics->SendAnalyticsFirstShopInteraction();
}

void ShopModule::SendAnalyticsPageVisited(const std::string& page) {
    if (analytics) analytics->SendAnalyticsPageVisited(page);
}

// --- the steps of a transaction ---

void ShopModule::PurchaseShopItem(int shopId, int itemId, OnShopSuccess success, OnShopFailure failure,
                                  ShopPromise promise) {
    Begin({.shopId = shopId,
           .itemId = itemId,
           .promise = std::move(promise),
           .success = std::move(success),
           .failure = std::move(failure)});
}

void ShopModule::ClaimPityReward(int shopId, int itemId, OnShopSuccess success, OnShopFailure failure) {
    Begin({.shopId = shopId,
           .itemId = itemId,
           .isPityClaim = true,
           .success = std::move(success),
           .failure = std::move(failure)});
}

void ShopModule::Begin(Transaction wanted) {
    if (IsBusy()) return connector->ReportFailure(ShopFailureReason::TransactionOngoing);
    // Stored before the first step runs, because answers may come inside the call and end the
    // transaction at once. The local copy outlives the reset of the member.
    const auto running = transaction = std::make_shared<Transaction>(std::move(wanted));
    if (!running->isPityClaim) connector->InitTransaction();
    Run(&ShopModule::Check, running);
}

void ShopModule::Run(Step step, const TransactionPtr& running) {
    if (running->hasEnded) return;
    // Each step gets the full time, set before the step runs so that ShowAd can extend it.
    running->secondsLeft = AnswerTimeoutSeconds;
    const Ref self(this);
    // A step that throws ends the transaction as a failure. Callbacks inside the step may have
    // destroyed the module, so self is checked before any member is used.
    if (!Guard("a purchase", [&] { (this->*step)(running); }) && self)
        ReportFailure(running, ShopFailureReason::GiveItemError);
}

OnShopFailure ShopModule::FailureOf(const TransactionPtr& running) {
    return [self = Ref(this), running](ShopFailureReason reason) {
        // A refusal is the answer to the grant, so a success that still follows it is ignored.
        running->isGrantPending = false;
        if (self) self->ReportFailure(running, reason);
    };
}

void ShopModule::Check(const TransactionPtr& running) {
    const int shopId = running->shopId;
    const ShopItemPtr item = running->item = connector->TryGetItem(shopId, running->itemId);
    if (!item) return ReportFailure(running, ShopFailureReason::ItemNotFound);
    if (isClosed || !playerShopData) return ReportFailure(running, ShopFailureReason::ItemNotAvailable);

    if (running->isPityClaim) {
        const IShopPity& pity = running->Pity();
        const auto record = playerShopData->GetPlayerShopItemData(shopId, *item, GetServerTime());
        // A pity count below 1 means that the item has no bonus. With a count of 3, a record of 2
        // is refused and one of 3 or more passes.
        if (pity.GetPityCount() < 1 || record.currentPityCount < pity.GetPityCount())
            return ReportFailure(running, ShopFailureReason::PityCountNotMet);
        running->content = pity.GetPityContent();
    } else {
        if (IsLimitReached(shopId, *item))
            return ReportFailure(running, ShopFailureReason::MaxBuyCountReached);
        // A screen may still show what has expired since it opened.
        if (!connector->CanBeBoughtNow(shopId, *item))
            return ReportFailure(running, ShopFailureReason::ItemNotAvailable);
        running->content = item->GetItemContent();
    }
    connector->PrepareGrant(running->content, running->promise, [self = Ref(this), running] {
        if (self) self->Run(&ShopModule::Pay, running);
    });
}

void ShopModule::Pay(const TransactionPtr& running) {
    if (!running->isPityClaim && running->item->NeedsAd()) return ShowAd(running);
    if (!running->HasPrice()) return Grant(running);
    const auto paid = [self = Ref(this), running] {
        if (!self) return;
        // The wallet answered after the time-out. The failure found isPaid unset and refunded
        // nothing, and Run would return without a word, so the price goes back here.
        if (running->hasEnded) return self->connector->RefundCost(*running->item);
        running->isPaid = true;
        self->Run(&ShopModule::Grant, running);
    };
    connector->DebitCost(*running->item, paid, FailureOf(running));
}

void ShopModule::ShowAd(const TransactionPtr& running) {
    running->isWatchingAd = true;
    // Replaces the 10 seconds set by Run, since an ad takes longer than an answer. Grant gets its
    // own 10 again.
    running->secondsLeft = AdTimeoutSeconds;
    const auto done = [self = Ref(this), running](bool wasWatched) {
        if (!self) return;
        running->isWatchingAd = false;
        if (!wasWatched) return self->ReportFailure(running, ShopFailureReason::AdNotWatched);
        self->Run(&ShopModule::Grant, running);
    };
    if (!connector->TryViewAd(running->item->GetAdPlacementID(), done))
        ReportFailure(running, ShopFailureReason::AdNotAvailable);
}

void ShopModule::Grant(const TransactionPtr& running) {
    running->isGrantPending = true;
    const auto given = [self = Ref(this), running](RewardsPtr rewards) {
        // Only the first answer to a grant counts; a second one would book the purchase twice.
        if (!self || !std::exchange(running->isGrantPending, false)) return;
        if (running->hasEnded) return self->SettleLateGrant(running);
        self->Succeed(running, rewards);
    };
    connector->GiveItem(running->shopId, running->item, running->content, given, FailureOf(running));
}

// --- its end ---

void ShopModule::Book(const Transaction& granted) {
    const IShopItem& item = *granted.item;
    if (granted.isPityClaim) {
        playerShopData->ConsumePity(granted.shopId, item, granted.Pity().GetPityCount(), GetServerTime());
    } else {
        playerShopData->RecordPurchase(granted.shopId, item, 1, GetServerTime(), item.GetCost() <= FREE_COST);
    }
}

void ShopModule::Succeed(const TransactionPtr& running, const RewardsPtr& rewards) {
    running->hasEnded = true;
    // Booked before the callback, so that the record handed to it includes this purchase.
    Book(*running);
    if (!running->isPityClaim) connector->FinishTransaction();

    const Ref self(this);
    const auto record =
        playerShopData->GetPlayerShopItemData(running->shopId, *running->item, GetServerTime());
    Guard("the end of a purchase", [&] { SafeInvoke(std::move(running->success), record, rewards); });
    if (!self) return;
    // Cleared only after the callback, which therefore still finds the shop busy.
    transaction = nullptr;
    if (analytics && !running->isPityClaim) analytics->PurchaseMessage(*running->item, visitedFrom);
}

void ShopModule::ReportFailure(const TransactionPtr& running, ShopFailureReason reason) {
    // A time-out, Close and a late refusal can all arrive here for one transaction. Only the first
    // refunds, reports and calls back.
    if (std::exchange(running->hasEnded, true)) return;
    if (running->isPaid) connector->RefundCost(*running->item);
    connector->ReportFailure(reason);
    if (!running->isPityClaim) {
        if (analytics && running->item) analytics->PurchaseFailed(*running->item, EnumName(reason));
        connector->FinishTransaction();
    }

    const Ref self(this);
    Guard("the end of a purchase", [&] { SafeInvoke(std::move(running->failure), reason); });
    if (self) transaction = nullptr;
}

// The goods came after the price had been given back.
void ShopModule::SettleLateGrant(const TransactionPtr& ended) {
    // With a price of 10 the player has paid 10 and got 10 back, so 10 is taken again. The failure
    // has already been reported, so there is no success callback.
    if (ended->isPaid) connector->DebitCost(*ended->item, {}, {});
    Book(*ended);
}

void ShopModule::GiveUp() {
    // A copy, because ReportFailure takes a reference and resets the member before it returns.
    const TransactionPtr running = transaction;
    ReportFailure(running, running->isWatchingAd ? ShopFailureReason::AdNotWatched
                           : isClosed            ? ShopFailureReason::ItemNotAvailable
                                                 : ShopFailureReason::GiveItemError);
}

void ShopModule::Update(double seconds) {
    const DateTime now = GetServerTime();
    // The exchange keeps this moment for the next call. An earlier time than last means that the
    // clock was set back, and times still ahead of it would hold windows open too long.
    if (playerShopData && now < std::exchange(latestTime, now)) playerShopData->ForgetTimesAfter(now);
    if (transaction && (transaction->secondsLeft -= seconds) <= 0) GiveUp();
}

void ShopModule::Close() {
    // Set before GiveUp, which picks its reason by it.
    isClosed = true;
    if (transaction) GiveUp();
}

}  // namespace Velmora
