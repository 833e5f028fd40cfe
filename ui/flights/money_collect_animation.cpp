/*
 * Plays a burst of money and then sends its pieces to a counter one after another. StartAnimation
 * stores the counter, sets off the clip and gives the pieces their looks; the clip calls
 * OnBillsSpread, which stops the animator and starts the SendBills routine. Each piece then moves
 * to the main canvas and flies by its own FlyingPropVisual, independent of the object that sent
 * it.
 */
#include "ui/flights/money_collect_animation.h"

#include "core/messaging/message_service.h"
#include "engine/animation/animator.h"
#include "engine/effects/trail_renderer.h"
#include "engine/maths/random.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "messages/currency.h"
#include "ui/flights/flight_effects.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void RandomBill::Describe(Description& bill) {
    using Self = RandomBill;
    bill.Add<&Self::billSprite, &Self::trail>();
}

void RandomizedBillVisual::Describe(Description& visual) {
    using Self = RandomizedBillVisual;
    visual.Add<&Self::randomBills, &Self::bill, &Self::trail, &Self::flyingPropVisual>();
}

void RandomizedBillVisual::RandomizeBill() {
    // Sprite and trail colour come from one entry, so they match. With an empty list at() throws,
    // so a piece needs at least one bill.
    const RandomBill& chosen = randomBills.at(SharedRandom().Range(0, static_cast<int>(randomBills.size())));
    bill->SetSprite(chosen.billSprite);
    trail->color = chosen.trail;
    // The same colour at zero alpha lets the trail fade out without changing its hue.
    trail->endColor = chosen.trail.WithAlpha(0);
}

void RandomizedBillVisual::Animate(const UiRect& destination) {
    Object().SetParent(&ViewManager::Instance().MainUICanvasRectTransform().Object());
    FlyingPropVisual& flight = *flyingPropVisual;
    flight.SetEnabled(true);
    // Read after the change of parent, because the origin must be a place on the canvas, as the
    // destination is.
    flight.SetOriginPosition(Object().GetRect()->AnchoredPosition());
    flight.SetDestination(destination);
    flight.SetBouncingImage(destination.Object().GetBelow<BouncingImage>());
    flight.SetMaximumDuration(MAXIMUM_DURATION);
    flight.SetScaleChange(0.75f);
    flight.onDestinationReached.Add(this, [this] { bill->SetEnabled(false); });  // only its trail lingers
    trail->SetEnabled(true);
}

void MoneyCollectAnimation::Describe(Description& animation) {
    using Self = MoneyCollectAnimation;
    animation.Add<&Self::animator, &Self::randomizedBillVisuals, &Self::triggerCollect>();
    animation.AddOperation<&Self::OnBillsSpread>();
}

void MoneyCollectAnimation::StartAnimation(Ref<UiRect> counter) {
    destination = counter;
    animator->SetTrigger(triggerCollect);
    for (const auto& bill : randomizedBillVisuals) bill->RandomizeBill();
}

void MoneyCollectAnimation::OnBillsSpread() {
    animator->SetEnabled(false);  // or it would hold the pieces in their places
    StartRoutine(*this, SendBills());
}

Routine MoneyCollectAnimation::SendBills() {
    // Tied to the first piece, so the displayed currency is updated when that one lands and not
    // after the last.
    randomizedBillVisuals.at(0)->Flight().onDestinationReached.Add(
        [] { Bus().Broadcast(UpdateDisplayedCurrency{}); });
    for (const auto& bill : randomizedBillVisuals) {
        // Asked again before each piece, since the counter may vanish during the wait between two
        // of them.
        if (!destination) break;
        bill->Animate(*destination);
        co_await Seconds(DELAY);
    }
    // Pieces already sent hang under the canvas and fly on. With five pieces the last leaves after
    // about 0.4 seconds and this object goes at about 0.5.
    Object().Destroy();
}

}  // namespace Velmora
