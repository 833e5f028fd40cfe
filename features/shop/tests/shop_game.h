/*
 * Runs a whole game against LocalPurchases and gives tests short calls for asking, ordering,
 * opening a tab and counting what was gained. The store is put in place in the setup's prepare
 * step, ahead of the test's own prepare, so a test can still replace it there. Store and Backend
 * cast whatever is current at the moment of the call, so they need the local kinds, or types
 * derived from them, to be in use.
 */
#pragma once

#include "engine/device/local_backend_client.h"
#include "features/shop/views/shop_view.h"
#include "simulation/modules/shop/shop_item_modules.h"
#include "simulation/player/testing/economy_game.h"
#include "ui/views/view_manager.h"

namespace Velmora {

// The whole game with a store that asks no questions.
class ShopGame : public EconomyGame {
public:
    explicit ShopGame(PlayedGameSetup setup = {}) : EconomyGame(WithoutSheet(std::move(setup))) {}

    static LocalPurchases& Store() { return static_cast<LocalPurchases&>(Purchases::Current()); }
    static LocalBackendClient& Backend() {
        return static_cast<LocalBackendClient&>(BackendClient::Current());
    }

    ShopServiceDataResponse Offers() { return Ask(ShopServiceDataRequest{}); }
    // An id that isn't on offer gives empty content, which lets a test order an item that doesn't
    // exist.
    ShopContent ContentOf(const std::string& itemId) {
        for (const auto& item : Offers().shopData->shopItemModules) {
            if (item->GetUniqueId().RawValue() == itemId) return item->PackedContent();
        }
        return {};
    }
    void BuyForRealMoney(const std::string& itemId) {
        Send(ShopTryPurchaseRealCurrencyMessage{.itemId = UniqueId(itemId),
                                                .packedContent = ContentOf(itemId)});
    }
    void OpenShop(ShopTabType::Enum tab) {
        ViewManager::Instance().AddView(View::ShopView, ShopScreenViewData{.tab = tab});
    }
    void SetGems(std::uint64_t amount) {
        Ask(TransactionRequest{.transaction = {TransactionTypes::Set, amount, CurrencyType::HardCurrency}});
    }
    int CardCopies() {
        int copies = 0;
        for (const auto& [id, card] : Ask(ActiveCityInventoryRequest{}).cityInventory->AllCards())
            copies += card->Require<CardModule>().CopiesCount();
        return copies;
    }

private:
    static PlayedGameSetup WithoutSheet(PlayedGameSetup setup) {
        // The capture copies the test's prepare before the assignment replaces it; calling
        // setup.prepare from inside the lambda instead would no longer reach it.
        setup.prepare = [prepare = setup.prepare](Application& application) {
            Purchases::Use<LocalPurchases>();
            if (prepare) prepare(application);
        };
        return setup;
    }
};

}  // namespace Velmora
