/*
 * Adds three pages to the debug menu for trying out the shop: one drives the shop's free items and
 * promotions, one flips a pretended connection state, and one feeds in test gifts. The pages draw
 * in immediate mode: AddButton both places a button and says whether it was pressed, so the action
 * follows directly in Draw. Some actions change the shop's progress or promotions directly, others
 * go out as messages on the bus.
 */
#include "core/debug/debug_menu_context.h"
#include "core/debug/debug_menu_page.h"
#include "core/debug/debug_notebook.h"
#include "features/shop/backend/backend_gift_service_provider.h"
#include "features/shop/service/shop_service.h"
#include "features/shop/views/shop_view.h"
#include "messages/content_access.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "simulation/modules/shop/promotion_modules.h"
#include "simulation/modules/shop/shop_item_modules.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

class ShopConnectionMenuPage final : public DebugMenuPage {
public:
    ShopConnectionMenuPage() : DebugMenuPage("Shop Connection Failure Debug") {}

    void Draw(DebugMenuContext& context) override {
        // Drawn before the button is handled, so a toggle shows up in this label at the next Draw.
        context.AddLabel(std::string("Shop Connection is ") + (debugIsShopReachable ? "True" : "False"));
        context.DoSpace();
        if (!context.AddButton("Toggle Shop Connection")) return;
        debugIsShopReachable = !debugIsShopReachable;
        Bus().Broadcast(OnToggleDebugShopConnectionMessage{.isShopConnected = debugIsShopReachable});
    }

private:
    // The page's own idea of the connection. It starts as true and follows the button alone, not
    // the state of a real store.
    bool debugIsShopReachable = true;
};

class ShopServiceDebugPage final : public DebugMenuPageOf<ShopServiceProvider> {
public:
    ShopServiceDebugPage() : DebugMenuPageOf("Shop Cheats") {}

    void Draw(ShopServiceProvider& shop, DebugMenuContext& context) override {
        // The second condition keeps a press from adding the shop screen again while it is already
        // there.
        if (context.AddButton("Open the shop screen") && !ViewManager::Instance().IsViewAdded(View::ShopView))
            ViewManager::Instance().AddView(View::ShopView,
                                            ShopScreenViewData{.visitedFrom = "DeveloperMenu"});
        const ShopProgress& progress = shop.Progress();
        context.AddLabel(
            progress.isFirstTransactionMade
                ? Format("The first payment came after {0} s of play", progress.playTimeToConversion)
                : Format("No payment for {0} s", progress.playTimeToConversionCounter.SecondsElapsed()));
        // The three helpers dereference ShopData without a check of their own, so they must run
        // only behind this flag. Without offers the categories still appear, but empty.
        const bool hasOffers = shop.ShopData() && shop.IsPlaying();
        if (const auto open = context.AddCategory("Free Items & Ads"); open && hasOffers)
            DrawFreeItems(shop, context);
        if (const auto open = context.AddCategory("Timed Promos"); open && hasOffers)
            DrawTimedPromos(shop, context);
        if (const auto open = context.AddCategory("Cascade Promos"); open && hasOffers)
            DrawCascades(shop, context);
    }

private:
    static void DrawFreeItems(ShopServiceProvider& shop, DebugMenuContext& context) {
        for (const auto& module : shop.ShopData()->shopFreeTimedItemModules) {
            const UniqueId id = module->GetUniqueId();
            if (!context.AddButton(Format("Reset {0}", id))) continue;
            // GetOrAdd also covers an item that has no progress yet, so the reset works before the
            // item was ever claimed.
            ShopTimedItemData& item = shop.Progress().timedItemController.GetOrAdd(id);
            item.timer->SetCountdownDuration(static_cast<int>(module->CooldownPeriodEpoch()));
            item.status = ShopTimedItemStatus::Available;
            // Sent after the timer and status are set, so that whoever handles it finds the entry
            // already reset.
            Bus().Send(RequestShopFreePackStatus{.freePackUniqueId = id});
        }
    }

    static void DrawTimedPromos(ShopServiceProvider& shop, DebugMenuContext& context) {
        ShopPromotions& promotions = shop.Promotions();
        for (const auto& promo : shop.ShopData()->shopTimedPromoItemModules) {
            const UniqueId id = promo->GetUniqueId();
            const auto row = context.DoHorizontal();
            // The first string contains the id and so tells the rows apart, while the second is
            // the same in each row.
            if (context.AddButton(Format("Activate {0}", id), "Activate")) {
                Bus().Send(ForceUnlock{.gameEntityId = id});
                promotions.ActivateShopTimedPromo(promo->DurationEpoch(), promo);
            }
            // The popup is queued only if the promotions know this id, so a promo normally has to
            // be activated first.
            if (context.AddButton(Format("Show Popup {0}", id), "Show Popup") && promotions.Find(id))
                Bus().Send(EnqueueCeremony{.ceremony = std::make_shared<TimedPromoCeremony>(promo)});
            context.AddLabel(id.RawValue());
        }
    }

    static void DrawCascades(ShopServiceProvider& shop, DebugMenuContext& context) {
        ShopPromotions& promotions = shop.Promotions();
        // The tiers of a bundle are handled as one: they are unlocked one by one, but then
        // activated in a single call with one duration for the whole cascade.
        for (const auto& [bundle, tiers] : shop.ShopData()->shopCascadePromoItemModules) {
            const auto row = context.DoHorizontal();
            if (context.AddButton(Format("Activate {0}", bundle), "Activate")) {
                for (const auto& tier : tiers) Bus().Send(ForceUnlock{.gameEntityId = tier->GetUniqueId()});
                promotions.ActivateShopCascadePromo(
                    ShopCascadePromoItemModule::GetShortestDurationEpoch(tiers), tiers, true);
            }
            // The first tier speaks for the whole bundle here, which requires a bundle to have at
            // least one tier.
            if (context.AddButton(Format("Show Popup {0}", bundle), "Show Popup") &&
                promotions.Find(tiers.front()->GetUniqueId()))
                Bus().Send(EnqueueCeremony{.ceremony = std::make_shared<CascadePromoCeremony>(tiers)});
            context.AddLabel(bundle.RawValue());
        }
    }
};

class GiftMenuPage final : public DebugMenuPageOf<BackendGiftServiceProvider> {
public:
    GiftMenuPage() : DebugMenuPageOf("Gifts") {}

    void Draw(BackendGiftServiceProvider& gifts, DebugMenuContext& context) override {
        // Wraps a single gift in a list and hands it over as text, the form that ProcessGift
        // takes. The buttons share one giftId and differ in the item and the amount.
        const auto offer = [&](const char* label, const char* id, std::uint64_t amount) {
            if (!context.AddButton(label)) return;
            GiftDataList list;
            GiftData& gift = list.gifts.emplace_back();
            gift.uniqueId = id;
            gift.amount = amount;
            gift.giftId = "TestGift";
            gifts.ProcessGift(list.ToString());
        };
        offer("Gift Soft Currency", "Resource_Soft_Currency", 50);
        offer("Gift Hard Currency", "Resource_Hard_Currency", 50);
        offer("Gift Copper Coin", "Resource_BronzeGachaTicket_Currency", 1);
        offer("Gift Silver Coin", "Resource_SilverGachaTicket_Currency", 1);
        offer("Gift Gold Coin", "Resource_GoldGachaTicket_Currency", 1);
        offer("Gift Premium Coin", "Resource_PremiumGachaTicket_Currency", 1);
        offer("Gift Experience", "Resource_Experience", 150);
        offer("Gift Card", "AC_Business_s1_Bakery", 1);
    }
};

}  // namespace

// The page classes are local to this file, so a new page has to be added to this list to be
// reachable.
void RegisterFeaturesShopDebugComponents() {
    RegisterDebugPages<ShopServiceDebugPage, ShopConnectionMenuPage, GiftMenuPage>("ECON:Economy");
}

}  // namespace Velmora
