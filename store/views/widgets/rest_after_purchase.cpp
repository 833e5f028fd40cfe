/*
 * Holds a group of goods back from touches for a moment after a purchase. Begin starts a
 * countdown, and OnUpdate runs it down, starts it afresh while a ceremony view is up and ends by
 * setting the group's blocksTouches. In between, HearTapsOnGifts clicks by hand the few items that
 * needn't wait.
 */
#include "store/views/widgets/rest_after_purchase.h"

#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "engine/input/input.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/ui_rect.h"
#include "store/views/widgets/item_widget.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void RestAfterPurchase::Describe(Description& rest) {
    using Self = RestAfterPurchase;
    rest.Add<&Self::goods, &Self::seconds, &Self::secondsAfterTouch, &Self::mostSeconds>();
}

void RestAfterPurchase::Begin() {
    secondsLeft = seconds;
    secondsRested = 0;
    goods->blocksTouches = false;
}

void RestAfterPurchase::HearTapsOnGifts() {
    Application& application = Application::Current();
    // TopHitAt must find the goods, so they take touches during this search; OnUpdate sets the
    // flag anew right afterwards.
    goods->blocksTouches = true;
    for (const Touch& touch : std::vector(application.Get<Input>().Touches())) {
        if (touch.phase != TouchPhase::Began) continue;
        const Ref<SceneObject> hit = application.Get<PointerEvents>().TopHitAt(touch.position).object;
        const Ref<Button> button = hit ? hit->GetAbove<Button>() : nullptr;
        const Ref<StoreItemWidget> item = button ? button->Object().GetAbove<StoreItemWidget>() : nullptr;
        if (!item || !button->IsInteractable()) continue;
        // placeOfFinger still holds the place from before this frame, since a new press is noted
        // only when OnUpdate ends.
        const bool hasMoved = !button->GetRect().Contains(placeOfFinger, button->GetRect().EventCamera());
        if (item->IsGift() || (item->IsHarmless() && hasMoved)) button->Click();
    }
}

void RestAfterPurchase::NotePlaceOfFinger() {
    for (const Touch& touch : Application::Current().Get<Input>().Touches()) {
        if (touch.phase == TouchPhase::Began) placeOfFinger = touch.position;
    }
}

void RestAfterPurchase::OnUpdate() {
    const AtScopeEnd done([this] { NotePlaceOfFinger(); });
    const ViewManager& views = ViewManager::Instance();
    const bool isCelebrated = views.IsViewAdded(View::GameStoreSimpleRewardsCeremonyView) ||
                              views.IsViewAdded(View::GameStoreGetItemsCeremonyView);
    if (!isCelebrated && secondsLeft <= 0) return;
    const auto passed = static_cast<float>(Application::Current().GetClock().DeltaTime());
    secondsLeft = isCelebrated ? seconds : std::max(0.0f, secondsLeft - passed);
    secondsRested = isCelebrated ? 0 : secondsRested + passed;
    // By the default values, a touch with 0.1 seconds left lifts the rest to 0.5. Once 2 seconds
    // have been rested, touches lift it no more, so it ends at about 2.5 at the latest.
    if (secondsLeft > 0 && secondsRested < mostSeconds &&
        !Application::Current().Get<Input>().Touches().empty())
        secondsLeft = std::max(secondsLeft, secondsAfterTouch);
    if (!isCelebrated) HearTapsOnGifts();  // in the last frame of the rest, too
    goods->blocksTouches = secondsLeft <= 0;
}

}  // namespace Velmora
