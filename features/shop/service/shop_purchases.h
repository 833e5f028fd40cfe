#pragma once

#include <deque>

#include "core/constants/consts.h"
#include "engine/base/ordered_set.h"
#include "features/shop/service/reward_handler.h"

namespace Velmora {

class IPlayerProxy;
class ShopServiceProvider;
struct CollectSoftCurrencyExchangeRewardRequest;
struct GetAllCityMetricsResponse;
struct TransactionResponse;

// Takes the player's money, of either kind, and then hands the goods over. Both get into one save.
class ShopPurchases : public MessageOwner {
public:
    explicit ShopPurchases(ShopServiceProvider& shop);
    void Update();

    // Grants it and commits a save. The first callback may still change what that save holds.
    void Deliver(const ShopContent& content, RewardHandler::Done onGranted = {},
                 RewardHandler::Done onSaved = {});

    std::string OwnerName() const override { return "ShopPurchases"; }

private:
    using PromoRequest = std::shared_ptr<const ShopTryTimedPromoPurchaseRealCurrencyRequest>;
    struct PaidPurchase {
        ShopReceipt receipt;
        PromoRequest promoRequest;
    };

    void TryPurchaseWithGameCurrency(const ShopTryPurchaseGameCurrencyMessage& order);
    void OnWithdrawal(const TransactionResponse& response);

    void OnPromoPurchaseRequest(const ShopTryTimedPromoPurchaseRealCurrencyRequest& request);
    void SendShopRealMoneyPurchaseRequest(const UniqueId& itemId, const ShopContent& content,
                                          PromoRequest promoRequest);
    void OnRealMoneyPurchaseResponse(const ShopRealMoneyPurchaseResponse& response);
    void DeliverPaid(const PaidPurchase& purchase);
    void RecordDelivery(const PaidPurchase& purchase);
    void EndOrder(const PaidPurchase& purchase);
    void Answer(const PromoRequest& request);

    void GrantExchangeRewards(const GetAllCityMetricsResponse& metrics);

    ShopServiceProvider& shop;
    RewardHandler rewardHandler{Consts::SHOP_PURCHASE_ORIGIN};
    std::shared_ptr<IPlayerProxy> player;
    OrderedSet<UniqueId> promotionsUnderWay;       // from the order to the delivery
    std::deque<PaidPurchase> paidPurchases;        // they wait while the game loads
    OrderedSet<std::string> transactionsUnderWay;  // being granted
    std::vector<GameEntityPtr> exchangeItems;
    std::vector<std::shared_ptr<const CollectSoftCurrencyExchangeRewardRequest>> exchangeRewards;
};

}  // namespace Velmora
