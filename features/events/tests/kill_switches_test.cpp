/*
 * Checks that an overridden switch answers availability requests with its own value, off as well
 * as on, and that a name which isn't among the listed switches gets no answer, even after an
 * override.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/testing/spy.h"
#include "engine/scene/world.h"
#include "features/events/kill_switches.h"

namespace Velmora {

namespace {

TEST(KillSwitches, AnswerForWhatTheBackendHasNamedAndForNothingElse) {
    PlayedGame game;
    KillSwitches& switches = *game.GetWorld().FindAll<KillSwitches>().at(0);
    ASSERT_FALSE(switches.All().empty());
    const std::string feature = switches.All().begin()->first;
    for (const bool active : {false, true}) {
        switches.OverrideKillSwitch(feature, active);
        EXPECT_EQ(game.Ask(FeatureAvailabilityRequest{.featureName = feature}).isAvailable, active);
    }

    switches.OverrideKillSwitch("Unknown", true);
    Spy<FeatureAvailabilityResponse> responses;
    responses.Send(FeatureAvailabilityRequest{.featureName = "Unknown"});
    // Gives a late answer a few frames to turn up before its absence counts.
    game.Step(5);
    EXPECT_FALSE(responses.Heard());
}

}  // namespace

}  // namespace Velmora
