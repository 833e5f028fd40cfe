/*
 * Turns what happens in the shop module into analytics messages. It keeps no state of its own;
 * only a page visit asks the running shop where the player came from.
 */
#include "store/core/shop_analytics_handler.h"

#include "core/analytics/analytics_message.h"
#include "messages/analytics_events.h"
#include "messages/player_action.h"
#include "store/core/game_store.h"

namespace Velmora {

void ShopAnalyticsHandler::PurchaseMessage(const IShopItem& item, const std::string& origin) {
    // Only a price in hard currency is reported. An item for 500 soft currency goes out with the
    // amount 0, just like a free one.
    const bool costsGems = item.GetCurrencyTypeID() == static_cast<int>(StoreCurrencyType::Hard);
    AnalyticsMessage::Send(std::make_shared<AnalyticsPurchase>(item.GetUniqueIDString(), false,
                                                               costsGems ? item.GetCost() : 0, origin));
}

void ShopAnalyticsHandler::PurchaseFailed(const IShopItem& item, const std::string& reason) {
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsPurchaseFailed>(item.GetUniqueIDString(), false, reason));
}

void ShopAnalyticsHandler::SendAnalyticsFirstShopInteraction() {
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::StoreOpened);
}

void ShopAnalyticsHandler::SendAnalyticsPageVisited(const std::string& page) {
    // There may be no running shop, and the origin is then sent empty.
    const ShopModule* shop = GameStore::RunningShop();
    AnalyticsMessage::Send(std::make_shared<AnalyticsStorePageVisited>(page, shop ? shop->visitedFrom : ""));
}

}  // namespace Velmora
