/*
 * Plays a small controller on one object and checks states, events, blends and the values that
 * reach the transform. The fixture reads clips and the Banner controller from text and puts up a
 * Stage with an animator, an actor that notes the calls of events, and a relay that notes one
 * state's coming and going. The tests then set parameters or play states by name and let time pass
 * with Step. Several handlers change or destroy the animator in the middle of its own step.
 */
#include "engine/animation/animator.h"

#include "engine/animation/tests/stage.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Relay : public StateBehaviour {
public:
    void OnStateEntered(Animator&) override { told += "in "; }
    void OnStateExited(Animator&) override { told += "out "; }
    // Takes over the base's fields, so that the scene text can name the state this relay listens
    // to.
    static void Describe(Description& relay) { StateBehaviour::Describe(relay); }
    std::string told;
};

// Calls back into the animator above it at the moment it is switched on, which in its test happens
// while a clip is being written.
class Rebinder : public Component {
public:
    void OnEnabled() override { Object().GetAbove<Animator>()->Rebind(); }
};

class AnimatorTest : public StageTest {
protected:
    AnimatorTest() {
        RegisterComponents<Relay>();
        Read(R"(
clips:
  - { name: In, length: 1, moves: { .: { position.x: { 0: 0, 1: 10 } } },
      events: [ { at: 0.5, call: Speak }, { at: 1, call: Count, with: 7 } ] }
  - { name: Pulse, length: 0.4, loop: true, moves: { .: { scale: { 0: 1, 0.4: 2 } } }, events: [ { at: 0.2, call: Speak } ] }
  - { name: Left, moves: { .: { position.y: -2 } } }
  - { name: Right, moves: { .: { position.y: 2 } } }
animators:
  - name: Banner
    parameters: { PlayIn: trigger, PlayOut: trigger, Hide: trigger, Count: 0, Side: 0.0 }
    states:
      - { name: Hidden, then: { to: In, when: PlayIn } }
      - { name: In, clip: In, then: { to: Pulse, atEnd: true } }
      - { name: Pulse, clip: Pulse, then: { to: Out, when: [PlayOut, Count > 2], blend: 0.5 } }
      - { name: Out, blends: { by: Side, clips: { -1: Left, 1: Right } } }
    fromAny: { to: Hidden, when: Hide }
)");
        stage = &Put(
            "{ name: Stage, components: [ { Animator: { controller: Banner } }, Actor, { Relay: { state: In "
            "} } ] }");
        animator = &*stage->Get<Animator>();
        actor = &*stage->Get<Actor>();
        // An actor already notes that it is shown, and the tests want only what comes after.
        actor->said.clear();
    }
    float X() const { return stage->GetTransform().LocalPosition().x; }

    SceneObject* stage;
    Animator* animator;
    Actor* actor;
};

// The same stretch is cut into many steps, a dozen, or a single one that crosses a whole state.
// Depending on the step, 1.44 to 1.56 seconds pass: In takes 1, and the rest lies in the second
// round of Pulse but before its next Speak at 1.6. So the words must be the same each time.
TEST_F(AnimatorTest, EveryStepSizeCallsTheSameEventsAndStates) {
    for (const double step : {0.01, 0.13, 1.45}) {
        animator->Rebind();
        Step(0);
        // The lists still hold what the round before and the rebinding left in them.
        actor->said.clear();
        stage->Get<Relay>()->told.clear();
        animator->SetTrigger("PlayIn");
        for (double time = 0; time < 1.44; time += step) Step(step);
        EXPECT_TRUE(animator->IsIn("Pulse")) << step;
        EXPECT_THAT(actor->said, ElementsAre("speak", "7", "speak")) << step;
        EXPECT_EQ(stage->Get<Relay>()->told, "in out ") << step;
        EXPECT_EQ(X(), 10) << step;  // the end of a movement is reached, however it is left
    }
}

TEST_F(AnimatorTest, ChangesOnConditionsAndBlends) {
    animator->Play("Pulse");
    animator->SetTrigger("PlayOut");
    animator->SetFloat("Side", 0.5f);
    Step(0.1);
    // Both conditions have to hold, and a trigger isn't used up by a change that doesn't happen.
    EXPECT_TRUE(animator->IsIn("Pulse"));  // the count is missing, the trigger waits
    animator->SetInt("Count", 3);
    Step(0.25);
    EXPECT_TRUE(animator->IsIn("Out"));
    EXPECT_EQ(animator->Get("PlayOut"), 0);
    // A Side of 0.5 lies three quarters of the way from -1 to 1, so the clips give -2 + 0.75 * 4 =
    // 1. Of the blend's 0.5 seconds 0.25 have passed, which leaves 0.5.
    EXPECT_FLOAT_EQ(stage->GetTransform().LocalPosition().y,
                    0.5f);  // half way to 1, half way between the sides
    Step(0.25);
    EXPECT_FLOAT_EQ(stage->GetTransform().LocalPosition().y, 1);
    animator->SetBool("Hide", true);  // a trigger, set as a bool
    Step(0.1);
    EXPECT_TRUE(animator->IsIn("Hidden"));
}

TEST_F(AnimatorTest, DisabledPausesAndHiddenStartsOver) {
    animator->SetEnabled(false);
    animator->Play("In");
    Step(0.25);
    // Play is accepted while disabled, but no time passes for it.
    EXPECT_EQ(X(), 0);
    animator->SetEnabled(true);
    Step(0.25);
    EXPECT_EQ(X(), 2.5f);
    animator->SetEnabled(false);
    animator->SetEnabled(true);
    // Disabling and enabling goes on from 0.25, so another quarter ends at 5; switching the object
    // off and on below goes back to the first state.
    Step(0.25);
    EXPECT_EQ(X(), 5);
    stage->SetActive(false);
    stage->SetActive(true);
    EXPECT_TRUE(animator->IsIn("Hidden"));
    animator->Play("In", 0.9f);
    Step(0.05);
    // Begun at 0.9 and moved on by 0.05, a clip that goes from 0 to 10 in one second stands at
    // 9.5.
    EXPECT_FLOAT_EQ(X(), 9.5f);
    animator->Rebind();
    // No step in between: Rebind itself puts the old position back.
    EXPECT_EQ(X(), 0);
}

TEST_F(AnimatorTest, MissingNamesAreToldOnceAndNobodyWaitsForThem) {
    ExpectLog("has no state 'Away'");
    std::vector<int> left;
    animator->stateExited.Add([&](int state) { left.push_back(state); });
    animator->SetTrigger("Jump");
    animator->SetTrigger("Jump");
    animator->Play("Away");
    // The exit of the missing state is told in the next step, not inside Play, so a handler added
    // right after Play would still hear of it.
    EXPECT_THAT(left, IsEmpty());
    Step(0.1);
    EXPECT_THAT(left, ElementsAre(AnimatorHash("Away")));
    EXPECT_THAT(log, ElementsAre("The animator of 'Stage' has no parameter 'Jump'",
                                 "The animator of 'Stage' has no state 'Away'"));
}

// The clip switches on Lid, whose component rebinds the animator that is just writing this clip.
// The state has to survive that.
TEST_F(AnimatorTest, WhatAClipShowsMayRebindIt) {
    Read(
        "animators: [ { name: Opener, states: [ { name: Open, clip: { moves: { Lid: { active: true } } } } ] "
        "} ]");
    RegisterComponents<Rebinder>();
    SceneObject& box =
        Put("{ name: Box, components: [ { Animator: { controller: Opener } } ], "
            "children: [ { name: Lid, active: false, components: [ Rebinder ] } ] }");
    Step(0.1, 3);
    EXPECT_TRUE(box.Get<Animator>()->IsIn("Open"));
}

TEST_F(AnimatorTest, HandlersMayHideRestartOrDestroy) {
    animator->stateEntered.Add([&](int state) {
        if (state == AnimatorHash("Pulse")) animator->Play("In");
    });
    animator->Play("In");
    Step(1.6);
    EXPECT_TRUE(animator->IsIn("In"));
    EXPECT_THAT(actor->said, ElementsAre("speak", "7", "speak"));
    // Ends the stage in the middle of the animator's step; from there on the fixture's pointers to
    // it must not be used.
    animator->stateExited.Add([&](int) { stage->Destroy(); });
    Step(5);
    EXPECT_EQ(application.GetWorld().ObjectCount(), 0);
}

}  // namespace
}  // namespace Velmora
