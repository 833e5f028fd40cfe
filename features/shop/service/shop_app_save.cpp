/*
 * Copies the shop's progress into the save data and back. Running timers are not stored as such:
 * what is written is the moment they end, and loading turns that back into a countdown, so time
 * spent outside the game counts. LoadTo clears the timed items, daily rotations and timed promos
 * before filling them, so it replaces the current progress and doesn't merge with it. Ids pass
 * through SaveUniqueId on the way out and RetrieveUniqueId on the way in.
 */
#include "features/shop/service/shop_app_save.h"

#include <algorithm>
#include <climits>

#include "simulation/modules/shop/daily_rotation_module.h"
#include "simulation/modules/shop/promotion_modules.h"

namespace Velmora {

void ShopAppSave::AddToSave(const ShopProgress& shop) {
    for (const auto& [city, items] : shop.timedItemController.shopTimedItemsPerCity) {
        for (const auto& [id, item] : items) {
            TimerData& saved = data.shopTimerPerCity[SaveUniqueId(city)].items[SaveUniqueId(id)];
            // An item with 600 s left at 12:00 is stored as 12:10. Loaded at 12:04, it has 360 s
            // left.
            saved.countdown =
                Timestamp::FromDateTime(TimeService::UtcNowTime() + item.timer->TimeRemaining());
            // Stored as a number, so renumbering the statuses would change the meaning of existing
            // saves.
            saved.status = static_cast<std::int32_t>(item.status);
        }
    }
    for (const auto& [id, day] : *shop.dailyRotationItemLookup) {
        // Rotations and promos are appended, unlike the timers above, which are looked up by key.
        // The two lists are therefore expected to be empty when this starts.
        ShopDailyRotationSave& saved = data.shopDailyRotationSaves.emplace_back();
        saved.uniqueId = SaveUniqueId(id);
        saved.endEpoch = day->endEpoch;
        for (const auto& [card, item] : day->itemLookup) {
            ShopDailyRotationItemSave& offer = saved.items[SaveUniqueId(card)];
            offer.category = item.category;
            offer.rarity = item.rarity;
            offer.currency = item.currency;
            offer.cost = item.cost;
            offer.cardId = SaveUniqueId(item.cardId);
            offer.purchased = item.purchased;
        }
    }
    for (const auto& [id, promo] : shop.timedPromoItemLookup) {
        ShopTimedPromoItemSave& saved = data.shopTimedPromoItemSaves.emplace_back();
        saved.uniqueId = SaveUniqueId(id);
        saved.epochSeconds = promo->endEpoch;
        saved.purchased = promo->purchased;
    }
    data.playTimeToConversion = shop.playTimeToConversion;
    data.isFirstTransactionMade = shop.isFirstTransactionMade;
    data.deliveredTransactions = shop.deliveredTransactions;
}

void ShopAppSave::LoadTo(ShopProgress& shop) const {
    const DateTime now = TimeService::UtcNowTime();
    shop.timedItemController.Clear();
    for (const auto& [city, saved] : data.shopTimerPerCity) {
        auto& items = shop.timedItemController.shopTimedItemsPerCity[RetrieveUniqueId(city)];
        for (const auto& [id, timer] : saved.items) {
            ShopTimedItemData& item = items[RetrieveUniqueId(id)];
            const double seconds = (ToDateTime(timer.countdown, now) - now).TotalSeconds();
            // An end that has passed gives a negative number, which becomes 0. The upper bound
            // keeps the conversion to int within range.
            item.timer->SetCountdownDuration(static_cast<int>(std::clamp<double>(seconds, 0, INT_MAX)));
            item.status = static_cast<ShopTimedItemStatus>(timer.status);
        }
    }
    shop.dailyRotationItemLookup->clear();
    for (const ShopDailyRotationSave& saved : data.shopDailyRotationSaves) {
        const auto day = std::make_shared<ShopDailyRotationTimer>();
        day->endEpoch = static_cast<std::int64_t>(saved.endEpoch);
        // Just the end is saved, and the timer is rebuilt from it.
        day->timer = CountdownToEpoch(day->endEpoch);
        for (const auto& [card, offer] : saved.items) {
            day->itemLookup[RetrieveUniqueId(card)] = {.category = offer.category,
                                                       .rarity = offer.rarity,
                                                       .currency = offer.currency,
                                                       .cost = offer.cost,
                                                       .cardId = RetrieveUniqueId(offer.cardId),
                                                       .purchased = offer.purchased};
        }
        (*shop.dailyRotationItemLookup)[RetrieveUniqueId(saved.uniqueId)] = day;
    }
    shop.timedPromoItemLookup.clear();
    for (const ShopTimedPromoItemSave& saved : data.shopTimedPromoItemSaves) {
        // The values are given by position, so they must keep the order of ShopTimedPromo's
        // fields.
        shop.timedPromoItemLookup[RetrieveUniqueId(saved.uniqueId)] = std::make_shared<ShopTimedPromo>(
            ShopTimedPromo{saved.purchased, saved.epochSeconds, CountdownToEpoch(saved.epochSeconds)});
    }
    shop.playTimeToConversion = data.playTimeToConversion;
    shop.isFirstTransactionMade = data.isFirstTransactionMade;
    // Until the first payment the counter carries on from the saved seconds. After it, the saved
    // figure stays as it was and the counter isn't started here.
    if (!shop.isFirstTransactionMade) shop.playTimeToConversionCounter.Start(data.playTimeToConversion);
    shop.deliveredTransactions = data.deliveredTransactions;
}

}  // namespace Velmora
