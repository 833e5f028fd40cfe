#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"
#include "store/database/store_records.h"
#include "store/shop/shop_connector.h"
#include "store/views/assets/addressed_assets.h"

namespace Velmora {

class LocalizedText;
class UniqueIdentificationComponent;

// For callbacks that may come after their owner has gone.
template <class Function>
auto WhileAlive(Tracked* owner, Function function) {
    return [owner = Ref(owner), function](auto&&... arguments) {
        if (owner) function(std::forward<decltype(arguments)>(arguments)...);
    };
}

// The price of an item on a button. They return false, and leave the label alone, for other currencies.
namespace PriceLabel {
bool ShowMoney(LocalizedText& label, const StoreItemRow& item);  // coins or gems
// Also free, a video, or tickets above bronze.
bool ShowEndless(LocalizedText& label, const StoreItemRow& item);
void ShowCardPack(LocalizedText& label, const StoreItemRow& pack);  // any of them; others are an error
}  // namespace PriceLabel

inline bool IsFreeItem(const IShopItem& item) {
    return !item.NeedsAd() && item.GetCost() < 1;
}

// Base of everything in a shop that has a buy button.
class StoreItemWidget : public Component {
public:
    // Asks first before it spends gems or a large part of the coins: once for each item of a visit.
    void OnBuyPressed();
    // It can be had at any time, without a question.
    virtual bool IsGift() const { return IsFreeItem(Row()); }
    // Nothing dear is lost if it wasn't meant.
    virtual bool IsHarmless() const { return Row().NeedsAd(); }

protected:
    virtual const StoreItemRow& Row() const = 0;
    virtual void Buy() = 0;

    struct PurchaseHooks {
        bool locksCounters = true;
        std::function<void()> onBought;  // the ceremony has just opened
        std::function<void()> onRewardsReceived;
        std::function<void()> onCeremonyClosed;
        std::function<void(ShopFailureReason)> onFailed;
    };

    // False while any purchase runs or is celebrated: the press is ignored.
    bool CanBeginTransaction() const;
    bool BeginTransaction();
    // After BeginTransaction. Buys the item and celebrates with the short ceremony; the transaction lasts until
    // that has closed. The hooks run only while this widget lives.
    void Purchase(const StoreItemRow& item, PurchaseHooks hooks);

    // Shows the item. Its amounts are a promise from then on. Broken data spoils one item, not the shop.
    void GuardInit(const char* kind, const StoreItemRow& item, const std::function<void()>& init);
    static void Identify(UniqueIdentificationComponent& element, const std::string& uiUniqueId);

    AddressedAssetCollection assets;
    bool transactionOngoing = false;

private:
    ShopPromise promise;
    int confirmedUid = 0;
};

}  // namespace Velmora
