/*
 * Sells shop items for game currency or real money and grants both through Deliver. A currency
 * order opens a transaction and delivers when its withdrawal is answered; a paid order is queued,
 * and Update delivers it once the game is playing, the player is known and a transaction may
 * begin. While a promotion is being bought, promotionsUnderWay holds its id, and further promotion
 * orders for it are refused. Receipts are told apart by transaction id, so a repeated one that is
 * still remembered is confirmed but not granted again. Exchange rewards go a separate way and wait
 * for their items and the city metrics.
 */
#include "features/shop/service/shop_purchases.h"

#include "core/analytics/analytics_message.h"
#include "core/constants/consts.h"
#include "core/synchronization/synchronization_messages.h"
#include "features/shop/service/shop_service.h"
#include "features/shop/service/shop_utils.h"
#include "messages/analytics_events.h"
#include "messages/city.h"
#include "messages/currency.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "messages/rewards.h"
#include "services/analytics/attribution_events.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "simulation/modules/shop/soft_currency_exchange_module.h"

namespace Velmora {
namespace {

constexpr const char* SynchronizationUser = "ShopServiceProvider";
constexpr std::size_t RememberedTransactions = 50;

// These carry their order to the answer.
struct ShopWithdrawalRequest : TransactionRequest {
    using Family = TransactionRequest;
    std::shared_ptr<const ShopTryPurchaseGameCurrencyMessage> order;
};
struct ShopStorePurchaseRequest : ShopRealMoneyPurchaseRequest {
    using Family = ShopRealMoneyPurchaseRequest;
    std::shared_ptr<const ShopTryTimedPromoPurchaseRealCurrencyRequest> promoRequest;
};

// What the player reads; nothing after cancelling.
const char* FailureKey(PurchaseFailureReason reason) {
    switch (reason) {
        case PurchaseFailureReason::UserCancelled:
            return nullptr;
        case PurchaseFailureReason::PurchasingUnavailable:
            return "SHOP_ERROR_NO_STORE";
        case PurchaseFailureReason::ExistingPurchasePending:
            return "SHOP_ERROR_PENDING";
        case PurchaseFailureReason::ProductUnavailable:
            return ShopUtils::OfferUnavailableKey;
        case PurchaseFailureReason::PaymentDeclined:
            return "SHOP_ERROR_DECLINED";
        default:
            return "SHOP_ERROR_PURCHASE";
    }
}

}  // namespace

ShopPurchases::ShopPurchases(ShopServiceProvider& shop) : shop(shop) {
    On<GameLoadingFinishedNotice>([this] {
        Send(PlayerProxyRequest{});
        Send(RequestEntities({ConstsFilter::ShopSoftCurrencyExchangeItem}, TagMatchResultType::MatchFull));
    });
    // Until this answer, game currency orders are ignored and paid purchases wait in their queue.
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) { player = response.playerProxy; });

    On(&ShopPurchases::TryPurchaseWithGameCurrency);
    On(&ShopPurchases::OnWithdrawal);

    On<ShopTryPurchaseRealCurrencyMessage>([this](const ShopTryPurchaseRealCurrencyMessage& order) {
        SendShopRealMoneyPurchaseRequest(order.itemId, order.packedContent, nullptr);
    });
    On(&ShopPurchases::OnPromoPurchaseRequest);
    On(&ShopPurchases::OnRealMoneyPurchaseResponse);
    On<ShopPurchaseRecovered>([this](const ShopReceipt& receipt) { paidPurchases.push_back({receipt}); });

    // The exchange items come from the tables and not from the store, so their rewards need no backend.
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& response) {
        // Items and requests may arrive in either order, and whichever comes second asks for the
        // metrics.
        exchangeItems = response.content;
        if (!exchangeRewards.empty()) Send(GetAllCityMetricsRequest{});
    });
    On<CollectSoftCurrencyExchangeRewardRequest>([this](const auto& request) {
        exchangeRewards.push_back(Keep(request));
        if (!exchangeItems.empty()) Send(GetAllCityMetricsRequest{});
    });
    On(&ShopPurchases::GrantExchangeRewards);
}

void ShopPurchases::Update() {
    ProcessMessages();
    rewardHandler.ProcessMessages();
    // What can't be delivered yet stays queued; a purchase that has been paid for isn't dropped
    // here.
    if (paidPurchases.empty() || !shop.IsPlaying() || !player || !RewardHandler::CanBeginTransaction())
        return;
    for (const PaidPurchase& purchase : std::exchange(paidPurchases, {})) DeliverPaid(purchase);
}

void ShopPurchases::Deliver(const ShopContent& content, RewardHandler::Done onGranted,
                            RewardHandler::Done onSaved) {
    rewardHandler.BeginTransaction();
    // The order inside matters: onGranted writes its records before the commit, so they belong to
    // the save that onSaved reports. The callbacks are copied, as this may run after Deliver has
    // returned.
    const int packs = rewardHandler.SendRewardMessage(content, [this, onGranted, onSaved] {
        if (onGranted) onGranted();
        rewardHandler.CommitTransaction(onSaved);
        const auto refresh = Create<RefreshDailyRotationCardsMessage>();
        if (MessageService::Instance()->HasReceiver(*refresh)) Send(refresh);
    });
    // Set now, before the ceremony's own start message arrives, so the bonus video's popup can't
    // slip in ahead of the packs.
    if (packs > 0) shop.FreeItems().ExpectCeremony();
    shop.FreeItems().DispatchAllFreePackStatusBroadcast();
}

// --- for coins and gems ---

void ShopPurchases::TryPurchaseWithGameCurrency(const ShopTryPurchaseGameCurrencyMessage& order) {
    const CurrencyType::Enum currency = ShopUtils::WalletCurrency(order.currencyType);
    if (currency == CurrencyType::Nothing || !player || !RewardHandler::CanBeginTransaction()) return;
    const auto promo = shop.Promotions().Find(order.itemId);
    // A promotion sells once, and another order during the withdrawal is ignored too.
    if (promo && (promo->purchased || promotionsUnderWay.contains(order.itemId))) return;
    // A first look only; the withdrawal's answer decides, in OnWithdrawal.
    if (player->WalletLocked().GetCurrencyAmount(currency) < order.price)
        return Send(NotEnoughCurrencyPopupRequest{.currencyType = currency, .openedFromShop = true});

    // Marked only past all early returns, since it is OnWithdrawal that clears it on this path.
    if (promo) promotionsUnderWay.insert(order.itemId);
    // Stays open until the end of OnWithdrawal, whether the withdrawal succeeds or not; Deliver
    // opens and commits one of its own in between.
    rewardHandler.BeginTransaction();
    ShopWithdrawalRequest withdrawal{.order = Keep(order)};
    withdrawal.transaction = {TransactionTypes::Withdrawal, order.price, currency};
    Send(std::move(withdrawal));
}

void ShopPurchases::OnWithdrawal(const TransactionResponse& response) {
    const auto& withdrawal = response.RequestAs<ShopWithdrawalRequest>();
    const ShopTryPurchaseGameCurrencyMessage& order = *withdrawal.order;
    const CurrencyType::Enum currency = withdrawal.transaction.typeOfCurrency;
    promotionsUnderWay.erase(order.itemId);
    if (response.status == TransactionStatus::Succeeded) {
        shop.Promotions().MarkPurchased(order.itemId);
        Deliver(order.packedContent);
        // Only gems are reported: an order for 20 gems gives 20, one for 500 coins gives 0.
        const int gems = currency == CurrencyType::HardCurrency ? static_cast<int>(order.price) : 0;
        AnalyticsMessage::Send(std::make_shared<AnalyticsPurchase>(order.itemId.RawValue(), false, gems,
                                                                   Consts::SHOP_PURCHASE_ORIGIN));
    } else {
        Send(NotEnoughCurrencyPopupRequest{.currencyType = currency, .openedFromShop = true});
        AnalyticsMessage::Send(
            std::make_shared<AnalyticsPurchaseFailed>(order.itemId.RawValue(), false, "Unknown"));
    }
    rewardHandler.CommitTransaction();
}

// --- for real money ---

void ShopPurchases::OnPromoPurchaseRequest(const ShopTryTimedPromoPurchaseRealCurrencyRequest& request) {
    const auto promo = shop.Promotions().Find(request.itemId);
    // Refused at once with the promotion as it stands, which is null if it never opened.
    if (!promo || promo->purchased || promotionsUnderWay.contains(request.itemId))
        return Answer(Keep(request));
    promotionsUnderWay.insert(request.itemId);
    SendShopRealMoneyPurchaseRequest(request.itemId, request.packedContent, Keep(request));
}

void ShopPurchases::SendShopRealMoneyPurchaseRequest(const UniqueId& itemId, const ShopContent& content,
                                                     PromoRequest promoRequest) {
    Send(PauseSynchronization{.pausedBy = SynchronizationUser});
    ShopStorePurchaseRequest request{.promoRequest = std::move(promoRequest)};
    request.itemId = itemId;
    request.packedContent = content;
    Send(Synchronous(std::move(request)));
}

// After a success the opening of the packs, or the shop's screen, resumes the synchronization.
void ShopPurchases::OnRealMoneyPurchaseResponse(const ShopRealMoneyPurchaseResponse& response) {
    // A success is only queued here. Its promotion stays under way until EndOrder, while a failure
    // clears the mark and answers at once.
    const PromoRequest& promoRequest = response.RequestAs<ShopStorePurchaseRequest>().promoRequest;
    if (response.succeeded) return paidPurchases.push_back({response, promoRequest});

    AnalyticsMessage::Send(std::make_shared<AnalyticsPurchaseFailed>(response.itemId.RawValue(), true,
                                                                     ToString(response.reason)));
    Send(ResumeSynchronization{.resumedBy = SynchronizationUser});
    if (const char* key = FailureKey(response.reason)) DirectNotification::SendDefault(key);
    promotionsUnderWay.erase(response.itemId);
    Answer(promoRequest);
}

void ShopPurchases::DeliverPaid(const PaidPurchase& purchase) {
    const ShopReceipt& receipt = purchase.receipt;
    // Copies the id, because it runs after the save, when the queue this purchase came from may be
    // gone.
    const auto confirm = [this, id = receipt.itemId] { Send(ShopPurchaseSaved{.itemId = id}); };
    const auto& delivered = shop.Progress().deliveredTransactions;
    // The device's store may repeat itself at any time.
    if (transactionsUnderWay.contains(receipt.transactionId)) return EndOrder(purchase);
    // Granted before, so the order is closed without new content and only the confirmation is
    // repeated.
    if (std::ranges::find(delivered, receipt.transactionId) != delivered.end()) {
        EndOrder(purchase);
        rewardHandler.BeginTransaction();  // it may have been delivered in this run, and not be stored yet
        return rewardHandler.CommitTransaction(confirm);
    }
    // From here until RecordDelivery, a repeated receipt stops at the first check above.
    transactionsUnderWay.insert(receipt.transactionId);
    if (shop.Promotions().Find(receipt.itemId)) rewardHandler.UnlockCards(receipt.packedContent);
    // The store hears of the delivery only from the last callback, after the commit; a
    // confirmation sent earlier could outrun the save.
    Deliver(receipt.packedContent, [this, purchase] { RecordDelivery(purchase); }, confirm);
}

void ShopPurchases::RecordDelivery(const PaidPurchase& purchase) {
    const UniqueId& itemId = purchase.receipt.itemId;
    ShopProgress& progress = shop.Progress();
    auto& delivered = progress.deliveredTransactions;
    delivered.push_back(purchase.receipt.transactionId);
    // The oldest goes first: with 50 remembered, the 51st delivery pushes out the first.
    if (delivered.size() > RememberedTransactions) delivered.erase(delivered.begin());
    shop.Promotions().MarkPurchased(itemId);
    // Erased only now that the id is among the delivered, so a repeat meets one of the two checks
    // at any moment.
    transactionsUnderWay.erase(purchase.receipt.transactionId);

    // Entered for just the first purchase with real money. The play time is stored before the
    // report goes out, and the counter stops after it.
    if (!std::exchange(progress.isFirstTransactionMade, true)) {
        progress.playTimeToConversion = player->TotalPlayTime();
        shop.SendAnalyticsReport();
        progress.playTimeToConversionCounter.Stop();
        AnalyticsMessage::Send(std::make_shared<AttributionPurchaseRealMoney>());
    }
    // A recovered or plain purchase has no request, and a request may have no sender; both are
    // booked under the shop's own origin.
    const auto requester = purchase.promoRequest ? purchase.promoRequest->Sender() : nullptr;
    AnalyticsMessage::Send(std::make_shared<AnalyticsPurchase>(
        itemId.RawValue(), true, 0,
        requester ? requester->Owner().OwnerName() : Consts::SHOP_PURCHASE_ORIGIN));
    EndOrder(purchase);
}

void ShopPurchases::EndOrder(const PaidPurchase& purchase) {
    // A purchase without a request leaves the mark alone: it may belong to an order of the same
    // promotion that is still running.
    if (purchase.promoRequest) promotionsUnderWay.erase(purchase.receipt.itemId);
    Answer(purchase.promoRequest);
}

void ShopPurchases::Answer(const PromoRequest& request) {
    // Replies with the shared entry, so after RecordDelivery the asker sees it marked as bought.
    if (request) Reply(*request, {.shopTimedPromo = shop.Promotions().Find(request->itemId)});
}

// --- coins that follow the rent ---

void ShopPurchases::GrantExchangeRewards(const GetAllCityMetricsResponse& metrics) {
    const std::vector<float> rents =
        ShopService::GetCitiesHourlyCurrenciesProduction(metrics.cityMetricsData);
    for (const auto& request : std::exchange(exchangeRewards, {})) {
        ShopContent coins;
        std::vector<Reward> failures;
        for (const Reward& reward : request->rewards) {
            const auto item = std::ranges::find(exchangeItems, reward.id, &GameEntity::ContentId);
            // A missing item fails alone: of three rewards with one unknown, two are granted and
            // one goes back in failedCollect.
            if (item == exchangeItems.end()) {
                DebugTools::LogError("There is no exchange item {0}", reward.id);
                failures.push_back(reward);
                continue;
            }
            const auto& exchange = (*item)->Require<ShopSoftCurrencyExchangeItemModule>();
            // Takes just the first content, so the list must not be empty.
            coins.push_back(
                exchange.GetSoftCurrencyPackedContent(exchange.GetSoftCurrencyAmount(rents)).front());
        }
        // The reply waits for the coins; request and failures are captured by value, as the
        // callback may outlive this loop.
        rewardHandler.SendRewardMessage(coins, [this, request, failures] {
            Reply(*request, Synchronous(CollectRewardResponse{.failedCollect = failures}));
        });
    }
}

}  // namespace Velmora
