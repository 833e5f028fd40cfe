/*
 * Checks the promises that flights and counting numbers make to their callers: how often they call
 * back, and where they end. Props and panels are authored from templates and stepped through game
 * time, while the number counter is driven directly.
 */
#include "core/ids/consts_filter.h"
#include "engine/ui/ui_rect.h"
#include "messages/flying_props.h"
#include "ui/flights/flying_prop_animation.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/testing/widget_test.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

namespace {

using Flights = WidgetTest;

TEST_F(Flights, APropArrivesOnceUnlessItRunsOutOfTime) {
    // At the default acceleration of 1500, the 583 units to {500, 300} take sqrt(2 * 583 / 1500),
    // about 0.88 seconds. That fits into 5 seconds but not into 0.2, which must end without an
    // arrival. A flight of no length still has to arrive once.
    const struct {
        Vector2 destination;
        float maxDuration;
        int arrivals;
    } cases[] = {{{500, 300}, 5, 1}, {{500, 300}, 0.2f, 0}, {{0, 0}, 5, 1}};
    for (const auto& [destination, maxDuration, expected] : cases) {
        const Ref<FlyingPropVisual> prop = Author("{ template: Flights/Prop }").Get<FlyingPropVisual>();
        int arrivals = 0;
        prop->onDestinationReached.Add([&] { ++arrivals; });
        prop->SetDestination(destination);
        prop->SetMaximumDuration(maxDuration);
        // autoDestroy is on by default, so the reference turns null when the flight has ended, by
        // either way.
        game.StepUntil([&] { return !prop; }, 2);
        EXPECT_EQ(arrivals, expected);
    }
}

TEST_F(Flights, APanelCallsBackOnceForEachFlightAlsoWithoutACounter) {
    SceneObject& view = Author(R"(
        template: Flights/Panel
        components:
          - FlyingPropAnimationPanel: { availableDestinations: [ { uniqueId: Resource_Soft_Currency, rectTransform: Coins } ] }
        children: [ { name: Coins, components: [ UiRect: { at: TopRight } ] } ])");
    game.Step(10);
    int calls = 0, flights = 0;
    // The soft currency flies twice to show that an earlier callback isn't called again. The hard
    // currency has no destination in this panel and must call back all the same.
    for (const UniqueId& currency : {ConstsFilter::ResourceSoftCurrency, ConstsFilter::ResourceSoftCurrency,
                                     ConstsFilter::ResourceHardCurrency}) {
        view.Get<FlyingPropAnimationPanel>()->ExecuteAnimation(*view.GetRect(), currency, 50,
                                                               [&] { ++calls; });
        game.Wait(2);
        EXPECT_EQ(calls, ++flights);
    }
}

TEST_F(Flights, ACounterEndsExactlyOnItsTargetInBothDirections) {
    TweeningULong counter;
    int completions = 0;
    counter.onTweenCompleted.Add([&] { ++completions; });
    // Up to the largest value, then down twice. 2^24 + 1 is the first whole number that a float
    // can't hold, so a counter that took its end value from a float would miss it.
    for (const std::uint64_t target : {UINT64_MAX, (std::uint64_t{1} << 24) + 1, std::uint64_t{0}}) {
        const std::uint64_t from = counter.Value();
        completions = 0;
        counter.TweenNumber(target, 0.2f);
        game.StepUntil([&] {
            // Catches a value that overshoots or wraps around on its way, which the check at the
            // end wouldn't see.
            EXPECT_GE(counter.Value(), std::min(from, target));
            EXPECT_LE(counter.Value(), std::max(from, target));
            counter.TweenNumber(target, 0.2f);  // doesn't begin anew
            return !counter.IsTweening();
        });
        EXPECT_EQ(counter.Value(), target);
        EXPECT_EQ(completions, 1);
    }
}

}  // namespace

}  // namespace Velmora
