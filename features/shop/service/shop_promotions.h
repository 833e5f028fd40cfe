#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "messages/shop.h"

namespace Velmora {

class ShopServiceProvider;

// Opens timed promotions and cascades when they are unlocked, and keeps the HUD's buttons in step with them.
// Each opens once, and is announced by a ceremony in the next quiet moment if the store is connected.
class ShopPromotions : public MessageOwner {
public:
    using TimedPromo = std::shared_ptr<ShopTimedPromoItemModule>;
    using Tiers = ShopModules<ShopCascadePromoItemModule>;

    explicit ShopPromotions(ShopServiceProvider& shop);
    void Update() { ProcessMessages(); }

    // With new offers: shows what runs, and opens what was unlocked meanwhile.
    void EnableAll();
    std::vector<UniqueId> BuildingCardIds() const;
    void ForgetPromoItemTimers() { promoItemTimerLookup.clear(); }

    std::shared_ptr<ShopTimedPromo> Find(const UniqueId& itemId) const;  // none before it was opened
    void MarkPurchased(const UniqueId& itemId);                          // does nothing for other offers

    void ActivateShopTimedPromo(std::int64_t duration, const TimedPromo& promo);
    // Tiers that were opened before stay as they are, unless it is forced.
    void ActivateShopCascadePromo(std::int64_t duration, const Tiers& tiers, bool isForced = false);

    std::string OwnerName() const override { return "ShopPromotions"; }

private:
    void OnUnlocked(const GameEntity& entity);
    bool CanAnnounce(const GameEntity& unlocked) const;
    void Announce(const TimedPromo& promo);
    void Announce(const Tiers& tiers);
    bool HoldsNewBuilding(const ShopTimedPromoItemModule& promo) const;
    std::shared_ptr<const CountdownTimer> GetShortestTimer(const Tiers& tiers) const;
    void UpdateHud();
    void OnEpochTimerRequest(const ShopEpochTimerPromoRequest& request);
    void OnPromoItemTimerRequest(const ShopPromoItemEpochTimerRequestMessage& request);

    ShopServiceProvider& shop;
    OrderedMap<UniqueId, std::shared_ptr<const CountdownTimer>> promoItemTimerLookup;
};

}  // namespace Velmora
