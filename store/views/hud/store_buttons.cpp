/*
 * Decides whether a shop's button is visible on the HUD, whether it carries a news mark and which
 * countdown it shows. A store update runs RefreshButton, which asks the subclass for a status and
 * applies it. No status hides the button, and a remaining time of TimeSpan::Max hides the timer.
 * The end of the countdown runs the same refresh, so the status is worked out anew.
 */
#include "store/views/hud/store_buttons.h"

#include "engine/scene/field_kinds.h"
#include "store/core/game_store.h"
#include "store/shop/cooldowns.h"
#include "store/views/widgets/game_store_timer.h"
#include "store/views/widgets/item_widget.h"
#include "store/views/widgets/rewards.h"

namespace Velmora {

namespace {

template <class Row>
auto Available(GameStore& store, int shopId) {
    return RowsAs<Row>(store.Shop()->GetAvailableShopItem(shopId, true));
}

// Reads the player's record of the item as of server time. It needs a running shop, which
// RefreshButton checks before it asks for a status.
bool IsUnseen(GameStore& store, const StoreItemRow& item) {
    ShopModule& shop = *store.Shop();
    return !shop.GetPlayerShopData()
                ->GetPlayerShopItemData(item.ShopId(), item, shop.GetServerTime())
                .hasSeen;
}

}  // namespace

void StoreButtonController::Describe(Description& controller) {
    using Self = StoreButtonController;
    controller.Add<&Self::button, &Self::notificationIcon>();
    // A button without a timer is valid: RefreshButton stops after the news mark.
    controller.AddOptional<&Self::timer>();
}

void StoreButtonController::OnStart() {
    GameStore::OnStoreUpdated().Add(this, &StoreButtonController::RefreshButton);
    // The HUD may be made after the signal that follows the store's boot.
    if (GameStore::RunningShop()) GameStore::Instance()->SignalStoreUpdate();
}

void StoreButtonController::RefreshButton() {
    // The shop is tested first, so GetStatus may use the store's shop without a check of its own.
    const std::optional<Status> status =
        GameStore::RunningShop() ? GetStatus(*GameStore::Instance()) : std::nullopt;
    button->SetActive(status.has_value());
    if (!status) return;
    notificationIcon->SetActive(status->hasNews);
    if (!timer) return;
    const bool isLimited = status->remainingTime < TimeSpan::Max();
    timer->Object().SetActive(isLimited);
    // When the nearest time runs out, the refresh either takes the next nearest or hides the
    // button.
    if (isLimited) timer->Initialize(status->remainingTime, [this] { RefreshButton(); });
}

std::optional<StoreButtonController::Status> CardPackStoreButtonController::GetStatus(
    GameStore& store) const {
    if (!store.IsCardPacksEnabled()) return std::nullopt;
    const auto isNews = [](const auto& pack) {
        // A pack of another city is no news, even if it is free.
        if (pack->city != PlayerDataBridge::LatestPlayerDataSnapshot().currentCity) return false;
        if (IsFreeItem(*pack) && !IsInCooldown(*pack)) return true;
        // The wallet has to cover the whole cost: for a pack of 2 tokens, a balance of 1 is no
        // news and 2 is.
        return IsTokenType(pack->currencyType) &&
               WalletBridge::Instance().GetCurrencyAmount(pack->currencyType) >=
                   static_cast<std::uint64_t>(pack->cost);
    };
    // The remaining time keeps its default, so this button shows no countdown.
    return Status{
        std::ranges::any_of(Available<GameStoreCardPackStaticData>(store, SHOPID_CARDPACK), isNews)};
}

std::optional<StoreButtonController::Status> CurrencyStoreButtonController::GetStatus(
    GameStore& store) const {
    if (!store.IsOffersEnabled()) return std::nullopt;
    // A special offer stops being news once it has been seen, while free or video money is news
    // again after its cooldown, seen or not.
    const auto isNews = [&](const auto& offer) {
        using enum GameStoreItemTypeEnum;
        if (offer->itemType == SpecialOffer) return IsUnseen(store, *offer);
        const bool isMoney = offer->itemType == SoftCurrency || offer->itemType == HardCurrency;
        return isMoney && (offer->NeedsAd() || IsFreeItem(*offer)) && !IsInCooldown(*offer);
    };
    return Status{std::ranges::any_of(Available<GameStoreStaticData>(store, SHOPID_OFFERS), isNews)};
}

std::optional<StoreButtonController::Status> EndlessOffersButtonController::GetStatus(
    GameStore& store) const {
    if (!store.IsEndlessEnabled()) return std::nullopt;
    const auto tabs = store.EndlessShop()->GetAvailableEndlessTabConfigs();
    // Without an open tab there is nothing to enter, so the button goes even if items are
    // available.
    if (tabs.empty()) return std::nullopt;
    // Starts at TimeSpan::Max and shrinks to the tab that ends first: tabs with 2 hours and 30
    // minutes left give 30 minutes.
    Status status;
    for (const auto& tab : tabs)
        status.remainingTime =
            std::min(status.remainingTime, tab->GetRemainingTime(store.Shop()->GetServerTime()));
    // Only what an open tab can show: the rest could never be seen.
    status.hasNews = std::ranges::any_of(
        Available<GameStoreEndlessItemStaticData>(store, SHOPID_ENDLESS), [&](const auto& item) {
            return std::ranges::any_of(tabs, [&](const auto& tab) { return tab->uid == item->tab; }) &&
                   IsUnseen(store, *item);
        });
    return status;
}

std::optional<StoreButtonController::Status> SpecialOffersButtonController::GetStatus(
    GameStore& store) const {
    if (!store.IsOffersEnabled()) return std::nullopt;
    // Stays empty until a special offer turns up, so other offers in the same shop do not show
    // this button.
    std::optional<Status> status;
    for (const auto& offer : Available<GameStoreStaticData>(store, SHOPID_OFFERS)) {
        if (offer->itemType != GameStoreItemTypeEnum::SpecialOffer) continue;
        if (!status) status = Status{};
        // One unseen offer is enough for the mark; the loop still goes on, because a later offer
        // may end sooner.
        status->hasNews |= IsUnseen(store, *offer);
        status->remainingTime =
            std::min(status->remainingTime, offer->GetRemainingTime(store.Shop()->GetServerTime()));
    }
    return status;
}

}  // namespace Velmora
