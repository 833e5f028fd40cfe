/*
 * Puts timed and cascade promotions on the HUD and takes them off again. Enabling messages go to
 * AddPromotion with a function that makes the ceremony for a tap; disabling messages and elapsed
 * timers go to RemovePromotion. Both work on timedPromoUIInstances, where a promotion is listed
 * under its id whether or not its element exists yet.
 */
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/shop_timers.h"
#include "screens/ceremonies/feature_ceremonies.h"
#include "screens/hud/city_hud_view.h"
#include "screens/hud/promo_buttons.h"
#include "ui/visuals/promo_skin_instance.h"

namespace Velmora {

void CityHudView::SetupPromotionCallbacks() {
    On<EnableTimedPromoUI>([this](const EnableTimedPromoUI& promo) {
        // The item is captured by copy, because the tap comes long after the message has been
        // handled.
        AddPromotion(promo.timedPromoId, promo.timer, [item = promo.shopTimedPromoItemModule] {
            return std::make_shared<TimedPromoCeremony>(item);
        });
    });
    On<EnableCascadePromoUI>([this](const EnableCascadePromoUI& promo) {
        AddPromotion(promo.cascadeBundleId, promo.timer, [items = promo.shopCascadePromoItemModules] {
            return std::make_shared<CascadePromoCeremony>(items);
        });
    });
    On<DisableTimedPromoUI>(
        [this](const DisableTimedPromoUI& promo) { RemovePromotion(promo.timedPromoId); });
    On<DisableCascadePromoUI>(
        [this](const DisableCascadePromoUI& promo) { RemovePromotion(promo.cascadeBundleId); });
    On<ShopEpochTimerResponse>([this](const ShopEpochTimerResponse& response) {
        for (const auto& [id, timer] : response.timers) {
            if (!timedPromoUIInstances.contains(id)) continue;
            // Without an element there is nothing to update yet; onAssigned gives it the timer it
            // was added with.
            if (const auto element = timedPromoUIInstances[id]->Element()) element->UpdateTimer(timer);
        }
    });
}

// The promotion is listed before its skin has come, so that one which ends meanwhile never appears.
void CityHudView::AddPromotion(const UniqueId& id, std::shared_ptr<const CountdownTimer> timer,
                               CeremonyMaker makeCeremony) {
    // Enabling a listed promotion again changes nothing: its first timer and ceremony stay.
    if (timedPromoUIInstances.contains(id)) return;
    auto& instance = timedPromoUIAnchor->Object().Add<TimedPromoUIInstance>();
    timedPromoUIInstances[id] = &instance;
    instance.SetElementParent(timedPromoUIAnchor);
    // Subscribed before SetUniqueId below, so an element assigned during that call isn't missed.
    instance.onAssigned.Add(this, [this, id, timer, makeCeremony](TimedPromoUIInstance& assigned) {
        TimedPromoUI& element = *assigned.Element();
        element.UpdateTimer(timer);
        element.onTimerElapsed = [this, id] { RemovePromotion(id); };
        Wire(*element.GetButton(), [this, makeCeremony] {
            // The connection is checked at each tap, and the ceremony is made just when it will be
            // queued.
            if (CheckShopConnection()) Send(EnqueueCeremony{.ceremony = makeCeremony()});
        });
        timedPromoButtonCarousel->ForceRefreshSizeDelta();
    });
    instance.SetUniqueId(id);
}

void CityHudView::RemovePromotion(const UniqueId& id) {
    if (!timedPromoUIInstances.contains(id)) return;
    // A copy of the reference, since the entry it comes from is erased next.
    const Ref<TimedPromoUIInstance> instance = timedPromoUIInstances[id];
    timedPromoUIInstances.erase(id);
    // A promotion that ends before its element has come has just its instance to remove.
    if (const auto element = instance->Element()) {
        // The action made in Wire refers to the button's object, so it has to go before that
        // object does.
        multiActionCooldown.RemoveAction(element->GetButton()->Object());
        element->Object().SetParent(nullptr);  // the carousel must not count it for the rest of the frame
        element->Object().Destroy();
    }
    // The instance was added to the anchor's object, which other promotions share, so the instance
    // goes and the object stays.
    Application::Current().GetWorld().Destroy(*instance);
    timedPromoButtonCarousel->ForceRefreshSizeDelta();
}

}  // namespace Velmora
