/*
 * Opens an offer by writing an end time for it into the shop's progress, and shows it on the HUD
 * and in ceremonies by that entry. EnableAll goes through the whole shop data, while OnUnlocked
 * takes single entities during play. Nothing here removes an entry when it has run out or was
 * bought, and that keeps the offer from opening a second time. A ceremony is only promised at the
 * opening; whether the offer still stands is looked up when it is made.
 */
#include "features/shop/service/shop_promotions.h"

#include <climits>

#include "core/analytics/analytics_message.h"
#include "core/ids/unique_id.h"
#include "features/shop/service/shop_service.h"
#include "messages/content_access.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/modules/shop/daily_rotation_module.h"
#include "simulation/modules/shop/promotion_modules.h"

namespace Velmora {
namespace {

bool IsUnlocked(const Module& promo) {
    return promo.Owner().Require<UnlockabilityModule>().Satisfied();
}

ShopTimedPromo Opened(std::int64_t duration) {
    // The cap keeps a huge duration from overflowing the sum. End and timer come from the same
    // number: opened at 1000 with 600 seconds, both stop at 1600.
    const std::int64_t end = TimeService::UtcNowEpochSeconds() + std::min<std::int64_t>(duration, INT_MAX);
    return {.endEpoch = end, .timer = CountdownToEpoch(end)};
}

// A clock that ran ahead at its opening mustn't keep an offer on sale for years.
void LimitTo(std::int64_t duration, ShopTimedPromo& promo) {
    // Measured from now: at 1000 with 600 seconds, a stored end of 5000 is cut to 1600, while one
    // of 1500 stays. The purchase mark is carried over, or the fresh entry would lose it.
    ShopTimedPromo longest = Opened(duration);
    if (promo.endEpoch <= longest.endEpoch) return;
    longest.purchased = promo.purchased;
    promo = longest;
}

}  // namespace

ShopPromotions::ShopPromotions(ShopServiceProvider& shop) : shop(shop) {
    On<UnlockabilitySatisfied>([this](const auto& unlocked) { OnUnlocked(*unlocked.gameEntity); });
    On<RequestIsPromoUIDisabled>(&ShopPromotions::UpdateHud);
    On(&ShopPromotions::OnEpochTimerRequest);
    On(&ShopPromotions::OnPromoItemTimerRequest);
    On<ShopTimedPromoTimerRequest>([this](const auto& request) {
        Reply(request, {.timedPromoTimedLookup = this->shop.Progress().timedPromoItemLookup});
    });
}

std::shared_ptr<ShopTimedPromo> ShopPromotions::Find(const UniqueId& itemId) const {
    const ShopTimedPromos& opened = shop.Progress().timedPromoItemLookup;
    // Null means never opened. An offer that has ended or was bought is still found, so callers
    // ask IsOnSale or purchased as well.
    return opened.contains(itemId) ? opened.at(itemId) : nullptr;
}

void ShopPromotions::MarkPurchased(const UniqueId& itemId) {
    const auto promo = Find(itemId);
    if (!promo) return;
    promo->purchased = true;
    UpdateHud();
}

// --- opening ---

void ShopPromotions::EnableAll() {
    // Reads the shop data without a check, so that must be there before the call.
    for (const TimedPromo& promo : shop.ShopData()->shopTimedPromoItemModules) {
        if (const auto opened = Find(promo->GetUniqueId())) LimitTo(promo->DurationEpoch(), *opened);
        if (Find(promo->GetUniqueId()) || !IsUnlocked(*promo)) continue;
        ActivateShopTimedPromo(promo->DurationEpoch(), promo);
        if (shop.IsShopConnected()) Announce(promo);
    }
    for (const auto& [bundle, tiers] : shop.ShopData()->shopCascadePromoItemModules) {
        for (const auto& tier : tiers) {
            if (const auto opened = Find(tier->GetUniqueId())) LimitTo(tier->DurationEpoch(), *opened);
        }
        Tiers unlocked;
        // Tiers opened before are left out, so the shortest duration is taken from the new ones
        // alone. Here a bundle may open in part, while OnUnlocked waits for all of its tiers.
        std::ranges::copy_if(tiers, std::back_inserter(unlocked), [this](const auto& tier) {
            return !Find(tier->GetUniqueId()) && IsUnlocked(*tier);
        });
        if (unlocked.empty()) continue;
        ActivateShopCascadePromo(ShopCascadePromoItemModule::GetShortestDurationEpoch(unlocked), unlocked);
        if (shop.IsShopConnected()) Announce(unlocked);
    }
    // Needed even if nothing opened: LimitTo may have put a new timer into a running offer, and
    // the HUD would keep the old one.
    UpdateHud();
}

// What is unlocked while the game loads, or before the offers are there, is opened by EnableAll.
void ShopPromotions::OnUnlocked(const GameEntity& entity) {
    if (!shop.ShopData() || !shop.IsPlaying() || Find(entity.ContentId())) return;
    for (const TimedPromo& promo : shop.ShopData()->shopTimedPromoItemModules) {
        if (promo->GetUniqueId() != entity.ContentId()) continue;
        ActivateShopTimedPromo(promo->DurationEpoch(), promo);
        if (CanAnnounce(entity)) Announce(promo);
    }
    const auto* tier = entity.GetModule<ShopCascadePromoItemModule>();
    const auto& bundles = shop.ShopData()->shopCascadePromoItemModules;
    if (!tier || !bundles.contains(tier->BundleId())) return;
    const Tiers& tiers = bundles.at(tier->BundleId());
    // The tier unlocked last opens the bundle; those before it stop here. Tiers that EnableAll
    // opened earlier keep their own end.
    if (!std::ranges::all_of(tiers, [](const auto& each) { return IsUnlocked(*each); })) return;
    ActivateShopCascadePromo(ShopCascadePromoItemModule::GetShortestDurationEpoch(tiers), tiers);
    if (CanAnnounce(entity)) Announce(tiers);
}

// Only in the city in which it was earned.
bool ShopPromotions::CanAnnounce(const GameEntity& unlocked) const {
    if (!shop.IsShopConnected()) {
        AnalyticsMessage::Send(std::make_shared<AnalyticsShopConnectionFailure>(""));
        return false;
    }
    const ConditionSet* conditions = unlocked.Require<UnlockabilityModule>().GetConditionSet();
    // Only the first condition decides, and an entity without conditions isn't announced from
    // here; its offer is open all the same.
    if (!conditions || conditions->Conditions().empty()) return false;
    const Condition& first = *conditions->Conditions().front();
    return first.TargetGoal().Is(shop.Session()) || first.TargetContext().Is(shop.Session());
}

void ShopPromotions::ActivateShopTimedPromo(std::int64_t duration, const TimedPromo& promo) {
    // Replaces the entry outright, so a call for an opened offer would restart it and drop its
    // purchase mark; the callers here look with Find first.
    shop.Progress().timedPromoItemLookup[promo->GetUniqueId()] =
        std::make_shared<ShopTimedPromo>(Opened(duration));
    shop.MarkAsNeedsSaving();
    UpdateHud();
}

void ShopPromotions::ActivateShopCascadePromo(std::int64_t duration, const Tiers& tiers, bool isForced) {
    // Worked out once, so tiers opened together end together. Each gets its own copy, or buying
    // one would mark them all.
    const ShopTimedPromo opened = Opened(duration);
    for (const auto& tier : tiers) {
        auto& entry = shop.Progress().timedPromoItemLookup[tier->GetUniqueId()];
        if (!entry || isForced) entry = std::make_shared<ShopTimedPromo>(opened);
    }
    shop.MarkAsNeedsSaving();
    UpdateHud();
}

void ShopPromotions::Announce(const TimedPromo& promo) {
    // Runs later, perhaps after the offer has ended or been bought, so everything is asked anew
    // and null is returned if there is nothing to show.
    Send(OfferWhenQuiet{.makeCeremony = [this, promo]() -> std::shared_ptr<ICeremony> {
        const auto opened = Find(promo->GetUniqueId());
        if (!opened || !opened->IsOnSale() || !HoldsNewBuilding(*promo)) return nullptr;
        return std::make_shared<TimedPromoCeremony>(promo);
    }});
}

void ShopPromotions::Announce(const Tiers& tiers) {
    Send(OfferWhenQuiet{.makeCeremony = [this, tiers]() -> std::shared_ptr<ICeremony> {
        return GetShortestTimer(tiers) ? std::make_shared<CascadePromoCeremony>(tiers) : nullptr;
    }});
}

// Who has its building already finds the offer on the HUD, but isn't disturbed for it.
bool ShopPromotions::HoldsNewBuilding(const ShopTimedPromoItemModule& promo) const {
    const std::vector<Reward>& rewards = promo.Owner().Require<RewardModule>().Rewards();
    // One unbought building is enough: with rewards A and B, of which only A is bought, the result
    // is true. A reward without an inventory card doesn't count.
    return std::ranges::any_of(shop.InventoryCards(), [&](const GameEntityPtr& card) {
        return !card->Require<CardModule>().Purchased() &&
               std::ranges::count(rewards, card->ContentId(), &Reward::id) > 0;
    });
}

// --- showing ---

std::shared_ptr<const CountdownTimer> ShopPromotions::GetShortestTimer(const Tiers& tiers) const {
    std::shared_ptr<const CountdownTimer> shortest;
    for (const auto& tier : tiers) {
        const auto promo = Find(tier->GetUniqueId());
        // With 500 and 300 seconds left the second timer wins; if that tier isn't on sale, the
        // first does. Without a tier on sale the result is null.
        if (!promo || !promo->IsOnSale()) continue;
        if (!shortest || promo->timer->TimeRemaining() < shortest->TimeRemaining()) shortest = promo->timer;
    }
    return shortest;
}

// Says everything each time: a HUD that was made later has missed what was said before, and passes over what it
// knows.
void ShopPromotions::UpdateHud() {
    if (!shop.ShopData() || !shop.IsPlaying()) return;
    for (const TimedPromo& module : shop.ShopData()->shopTimedPromoItemModules) {
        const UniqueId id = module->GetUniqueId();
        if (const auto promo = Find(id); promo && promo->IsOnSale()) {
            Broadcast(EnableTimedPromoUI{
                .timedPromoId = id, .shopTimedPromoItemModule = module, .timer = promo->timer});
        } else if (promo) {
            Broadcast(DisableTimedPromoUI{.timedPromoId = id});
        }
    }
    for (const auto& [bundle, tiers] : shop.ShopData()->shopCascadePromoItemModules) {
        Tiers opened;
        std::ranges::copy_if(tiers, std::back_inserter(opened),
                             [this](const auto& tier) { return Find(tier->GetUniqueId()) != nullptr; });
        // A bundle shows one countdown, the shortest still on sale, but the message lists all
        // opened tiers, also those bought.
        if (const auto timer = GetShortestTimer(opened)) {
            Broadcast(EnableCascadePromoUI{
                .cascadeBundleId = bundle, .shopCascadePromoItemModules = opened, .timer = timer});
        } else if (!opened.empty()) {
            Broadcast(DisableCascadePromoUI{.cascadeBundleId = bundle});
        }
    }
}

std::vector<UniqueId> ShopPromotions::BuildingCardIds() const {
    std::vector<UniqueId> ids;
    const auto add = [&](const Module& promo) {
        for (const Reward& reward : promo.Owner().Require<RewardModule>().Rewards()) {
            // A building in several offers is listed once, and offers not opened yet count too.
            if (reward.id.Is(Tags::Building) && !std::ranges::count(ids, reward.id)) ids.push_back(reward.id);
        }
    };
    for (const TimedPromo& promo : shop.ShopData()->shopTimedPromoItemModules) add(*promo);
    for (const auto& [bundle, tiers] : shop.ShopData()->shopCascadePromoItemModules) {
        for (const auto& tier : tiers) add(*tier);
    }
    return ids;
}

// --- countdowns ---

void ShopPromotions::OnEpochTimerRequest(const ShopEpochTimerPromoRequest& request) {
    std::vector<ShopEpochTimer> timers;
    for (const auto& [id, day] : *shop.Progress().dailyRotationItemLookup) timers.push_back({id, day->timer});
    for (const auto& [id, timer] : promoItemTimerLookup) timers.push_back({id, timer});
    if (shop.ShopData()) {
        for (const auto& [bundle, tiers] : shop.ShopData()->shopCascadePromoItemModules) {
            // A cascade is listed by its bundle with the first tier's timer, and its opened tiers
            // follow under their own ids below. The bundle must not be empty.
            if (const auto first = Find(tiers.front()->GetUniqueId()))
                timers.push_back({bundle, first->timer});
        }
    }
    for (const auto& [id, promo] : shop.Progress().timedPromoItemLookup) timers.push_back({id, promo->timer});
    Reply(request, {.timers = std::move(timers)});
}

void ShopPromotions::OnPromoItemTimerRequest(const ShopPromoItemEpochTimerRequestMessage& request) {
    // The first request fixes the end. Asked with 600 seconds and again 100 later, it gives the
    // same timer with 500 left, whatever the second request says, until ForgetPromoItemTimers.
    auto& timer = promoItemTimerLookup[request.itemId];
    if (!timer) timer = Opened(request.remainingPromoDuration).timer;
    Reply(request, {.itemId = request.itemId, .timer = timer});
}

}  // namespace Velmora
