/*
 * Writes prices on buy buttons and carries a purchase from the press to the end of its ceremony.
 * OnBuyPressed asks first if the item is dear, then calls the derived class's Buy, which is to
 * take the transaction with BeginTransaction before it calls Purchase. Purchase locks the counters
 * concerned and sends the order; the callbacks of its success or failure release the counters and
 * end the transaction. These callbacks may outlive the widget, so they hold a Ref to it and copies
 * of what they need.
 */
#include "store/views/widgets/item_widget.h"

#include <map>

#include "core/log/debug_tools.h"
#include "engine/base/enum.h"
#include "engine/ui/control.h"
#include "services/localization/localization_service.h"
#include "store/bridges/communication_bridge.h"
#include "store/core/game_store.h"
#include "store/views/ceremonies/ceremony_data.h"
#include "store/views/widgets/currency_counters.h"
#include "ui/frames/price_look.h"
#include "ui/locations/unique_identification_component.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

using PriceKeys = std::map<StoreCurrencyType, const char*>;

bool IsUnpaid(const StoreItemRow& item) {
    return item.NeedsAd() || IsFreeItem(item);
}

// The label lies on the button that sells the item.
void GreyUnlessPayable(LocalizedText& label, const StoreItemRow& item) {
    // The cost and currency are copied, so the check that follows the button doesn't hold on to
    // the row. An unpaid item counts as 0 and stays payable at any balance.
    const auto cost = static_cast<std::uint64_t>(IsUnpaid(item) ? 0 : item.cost);
    PriceLook::Follow(label.Object().GetAbove<Button>()->Object(), [cost, type = item.currencyType] {
        return cost == 0 || WalletBridge::Instance().GetCurrencyAmount(type) >= cost;
    });
}

bool ShowPrice(LocalizedText& label, const StoreItemRow& item, const PriceKeys& keys) {
    // The map is also the list of currencies that the caller accepts: without a key the label
    // stays untouched and the caller can try another map.
    const auto found = keys.find(item.currencyType);
    if (found == keys.end()) return false;
    label.LocalizeKeyWithParameters(found->second, {std::to_string(item.cost)});
    GreyUnlessPayable(label, item);
    return true;
}

bool ShowUnpaid(LocalizedText& label, const StoreItemRow& item, const char* freeKey) {
    if (!IsUnpaid(item)) return false;
    // An item that needs an ad is named so even if its cost is 0.
    label.LocalizeKey(item.NeedsAd() ? "GAMESTORE_CARDPACK_WATCHAD" : freeKey);
    GreyUnlessPayable(label, item);
    return true;
}

// Both sides of the trade are needed: coins bought with gems concern the gems counter and the
// coins counter. A currency may appear twice, which does no harm, as the counters only search the
// list.
CurrencyWidgetsEventSignal::Currencies CurrenciesOf(const StoreItemRow& item) {
    CurrencyWidgetsEventSignal::Currencies currencies{item.currencyType};
    for (const auto& content : RowsAs<GameStoreContentStaticData>(item.GetItemContent())) {
        if (const auto currency = CurrencyOfReward(content->rewardType)) currencies.push_back(*currency);
    }
    return currencies;
}

// Gems are hard to come by, and so is a large part of the coins.
bool IsDear(const StoreItemRow& item) {
    if (IsUnpaid(item)) return false;
    // Gems count as dear at any price. For coins the limit is a quarter of the balance: with 1000
    // coins, 250 asks and 249 doesn't. Tickets are bought without a question.
    if (item.currencyType == StoreCurrencyType::Hard) return true;
    return item.currencyType == StoreCurrencyType::Soft &&
           static_cast<std::uint64_t>(item.cost) >=
               WalletBridge::Instance().GetCurrencyAmount(item.currencyType) / 4;
}

}  // namespace

bool PriceLabel::ShowMoney(LocalizedText& label, const StoreItemRow& item) {
    using enum StoreCurrencyType;
    return ShowPrice(label, item, {{Soft, "GAMESTORE_SC_VALUE"}, {Hard, "GAMESTORE_HC_VALUE"}});
}

bool PriceLabel::ShowEndless(LocalizedText& label, const StoreItemRow& item) {
    using enum StoreCurrencyType;
    const PriceKeys tickets = {{SilverToken, "GAMESTORE_ENDLESS_SILVERTOKEN_COST"},
                               {GoldToken, "GAMESTORE_ENDLESS_GOLDTOKEN_COST"},
                               {PremiumToken, "GAMESTORE_ENDLESS_PREMIUMTOKEN_COST"}};
    // The first that fits writes the label and stops the chain. The unpaid case has to come first,
    // or a free item in coins would show a price of 0.
    return ShowUnpaid(label, item, "SHOP_BUTTON_FREE") || ShowMoney(label, item) ||
           ShowPrice(label, item, tickets);
}

void PriceLabel::ShowCardPack(LocalizedText& label, const StoreItemRow& pack) {
    using enum StoreCurrencyType;
    const PriceKeys tickets = {{BronzeToken, "GAMESTORE_CARDPACK_COPPERTOKEN_COST"},
                               {SilverToken, "GAMESTORE_CARDPACK_SILVERTOKEN_COST"},
                               {GoldToken, "GAMESTORE_CARDPACK_GOLDTOKEN_COST"},
                               {PremiumToken, "GAMESTORE_CARDPACK_PREMIUMTOKEN_COST"}};
    if (ShowUnpaid(label, pack, "GENERIC_FREE") || ShowMoney(label, pack) || ShowPrice(label, pack, tickets))
        return;
    // Reached only when the currency is in none of the maps; the label then keeps its former text.
    DebugTools::LogError("Cost label text is undefined for {0}.", EnumName(pack.currencyType));
}

void StoreItemWidget::OnBuyPressed() {
    if (!CanBeginTransaction()) return;
    const StoreItemRow& item = Row();
    if (!IsDear(item)) return Buy();
    // CanBeginTransaction has already found a running shop, so it is used below without a check.
    // An item confirmed before on this widget goes straight to Buy, until another one is
    // confirmed.
    const std::uint64_t balance = WalletBridge::Instance().GetCurrencyAmount(item.currencyType);
    // Who hasn't enough, or comes too late, is told so instead.
    if (balance < static_cast<std::uint64_t>(item.cost) || confirmedUid == item.uid ||
        !GameStore::RunningShop()->CanBeBoughtNow(item.ShopId(), item))
        return Buy();
    // The answer comes later, so the lambda keeps the uid and the cost and not the row. The cost
    // is compared too, so that the player never pays another price than the one in the question.
    const auto confirm = [self = Ref(this), uid = item.uid, cost = item.cost] {
        // The offer may have ended meanwhile, and another one may stand in its place.
        if (!self || self->Row().uid != uid || self->Row().cost != cost)
            return CommunicationBridge::Instance().SendNotice("GAMESTORE_FAILED_OVER");
        self->confirmedUid = uid;
        self->Buy();
    };
    // The texts take their arguments by position: cost, balance, then the title. Without a title
    // there is no third argument, and the texts that don't name the item are used.
    std::vector<std::string> arguments = {std::to_string(item.cost), std::to_string(balance)};
    const auto* titled = dynamic_cast<const TitledStoreItemRow*>(&item);
    const bool hasTitle = titled && !titled->text1LocalizationID.empty();
    if (hasTitle) arguments.push_back(LocalizationService::GetDynamicValue(titled->text1LocalizationID));
    CommunicationBridge& game = CommunicationBridge::Instance();
    if (item.currencyType == StoreCurrencyType::Hard)
        game.SendMinorConfirmationMessage(hasTitle ? "GAMESTORE_BUY_WITH_GEMS" : "GAMESTORE_SPEND_GEMS",
                                          confirm, {}, std::move(arguments));
    else
        game.SendMinorConfirmationMessage(hasTitle ? "GAMESTORE_BUY_WITH_COINS" : "GAMESTORE_SPEND_COINS",
                                          confirm, {}, std::move(arguments), "Coins");
}

bool StoreItemWidget::CanBeginTransaction() const {
    const ShopModule* shop = GameStore::RunningShop();
    // The flag covers this widget from its press until its ceremony closes; the shop's own state
    // covers purchases begun elsewhere.
    if (transactionOngoing || !shop || shop->IsBusy()) return false;
    // A purchase may end inside its press, and a second finger would get no ceremony of its own.
    const ViewManager& views = ViewManager::Instance();
    if (views.IsViewAdded(View::GameStoreSimpleRewardsCeremonyView) ||
        views.IsViewAdded(View::GameStoreGetItemsCeremonyView))
        return false;
    return true;
}

bool StoreItemWidget::BeginTransaction() {
    // The single = is meant: the flag is set only if the check before it passes. Whoever gets true
    // must go on to Purchase, since its callbacks are what clears the flag.
    return CanBeginTransaction() && (transactionOngoing = true);
}

void StoreItemWidget::Purchase(const StoreItemRow& item, PurchaseHooks hooks) {
    // Worked out now and copied into the callbacks, so that the same counters are released as were
    // locked, whatever has become of the row.
    const auto currencies = CurrenciesOf(item);
    const auto unlock = [currencies] { CurrencyWidgetsEventSignal::Instance().updateWidgets(currencies); };
    // The lock comes before the order, or the counters would follow the wallet as soon as it
    // changes.
    if (hooks.locksCounters) CurrencyWidgetsEventSignal::Instance().lockWidgets(currencies);
    // Becomes empty when the widget goes. Unlocking doesn't depend on it, so the counters are
    // released even then.
    const Ref<StoreItemWidget> self = this;

    // What was paid for is shown even when the widget has gone meanwhile.
    const auto onSuccess = [=, wallet = WalletBridge::Instance().GetWalletSnapshot()](
                               const PlayerShopItemData&, RewardsPtr rewards) {
        const auto ceremony = std::make_shared<GameStoreSimpleRewardsCeremonyViewData>();
        ceremony->SetRewards(rewards);
        // The snapshot was made along with this callback, before the order was sent, so it still
        // holds the amounts from before the purchase.
        ceremony->walletBeforeBuy = wallet;
        // The counters are released as soon as the rewards are received, but the widget takes no
        // new press until the ceremony has closed.
        ceremony->onRewardsReceived = [=] {
            unlock();
            if (self && hooks.onRewardsReceived) hooks.onRewardsReceived();
        };
        ceremony->onCloseCallback = [=] {
            if (self) self->transactionOngoing = false;
            if (self && hooks.onCeremonyClosed) hooks.onCeremonyClosed();
        };
        ViewsBridge::Instance().ShowView(ViewEnum::GameStoreSimpleRewardsCeremony, ceremony);
        if (self && hooks.onBought) hooks.onBought();
    };
    // No ceremony follows a failure, so the counters and the transaction are released at once,
    // before the hook hears the reason.
    const auto onFailure = [=](ShopFailureReason reason) {
        unlock();
        if (self) self->transactionOngoing = false;
        if (self && hooks.onFailed) hooks.onFailed(reason);
    };
    // Endless items are bought through their own shop object. Both ways get the same callbacks and
    // the promise that GuardInit stored when the item was shown.
    if (item.ShopId() == SHOPID_ENDLESS)
        GameStore::Instance()->EndlessShop()->PurchaseEndlessItem(item.uid, onSuccess, onFailure, promise);
    else
        GameStore::RunningShop()->PurchaseShopItem(item.ShopId(), item.uid, onSuccess, onFailure, promise);
}

void StoreItemWidget::GuardInit(const char* kind, const StoreItemRow& item,
                                const std::function<void()>& init) {
    // Taken before init runs, so the promise is renewed with each item shown, even if its data
    // turn out to be broken.
    promise = PlayerDataBridge::LatestPlayerDataSnapshot();
    try {
        // An exception ends here with a log entry that names the item, so a caller that fills
        // several widgets can go on to the next. What init had set up before it threw stays.
        init();
    } catch (const std::exception& error) {
        DebugTools::LogError("Error initializing {0} Item  {1} {2} : {3}", kind, item.uid, item.name,
                             error.what());
    }
}

void StoreItemWidget::Identify(UniqueIdentificationComponent& element, const std::string& uiUniqueId) {
    // A name that the enum doesn't know leaves the element's identification as it was.
    if (const auto id = EnumParse<UIUniqueIdType>(uiUniqueId)) element.SetIdentification(*id);
}

}  // namespace Velmora
