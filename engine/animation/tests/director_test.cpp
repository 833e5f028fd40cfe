/*
 * Plays one small timeline on a stage of three actors and compares what the actors wrote down with
 * the order the timeline prescribes. The fixture reads the assets first and then the object whose
 * director names them; a test then calls Play and moves time on with Step. Signals reach the
 * stage's own actor through its receiver, while activation and clip events reach whichever object
 * is bound to the track. The counter of stops tells when the end was announced.
 */
#include "engine/animation/director.h"

#include "engine/animation/tests/stage.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class DirectorTest : public StageTest {
protected:
    DirectorTest() {
        // The clip starts at 0.5 with speed 2, so its event at 0.5 comes at 0.5 + 0.5 / 2 = 0.75
        // of the timeline. That lies between the two spans that show the card, so the event
        // reaches it while it is hidden.
        Read(R"(
clips: [ { name: Slide, moves: { .: { position.x: { 0: 0, 1: 10 } } }, events: [ { at: 0.5, call: Speak } ] } ]
timelines:
  - name: Reveal
    length: 2
    tracks:
      - { activate: Card, during: [ [0.5, 0.7], [1, 2] ] }
      - { animate: Card motion, clips: [ { at: 0.5, clip: Slide, speed: 2 } ] }
      - { signal: Main, at: { 0: Begin, 0.6: [First, Second], 2: End } }
)");
        SceneObject& stage = Put(R"(
name: Stage
components:
  - Actor
  - Director: { timeline: Reveal, bindings: [ { track: Card, object: Card }, { track: Card motion, object: Card } ] }
  - SignalReceiver:
      reactions:
        - { signal: Begin, calls: ".:Actor.Speak" }
        - { signal: First, calls: { call: ".:Actor.Count", with: 1 } }
        - { signal: Second, calls: { call: ".:Actor.Count", with: 2 } }
        - { signal: End, calls: { call: ".:Actor.Count", with: 9 } }
children: [ { name: Card, active: false, components: [ Actor ] }, { name: Other, active: false, components: [ Actor ] } ]
)");
        director = &*stage.Get<Director>();
        actor = &*stage.Get<Actor>();
        card = &*stage.Find("Card")->Get<Actor>();
        other = &*stage.Find("Other")->Get<Actor>();
        // Being put on the stage already made the actor write "shown", which would spoil the lists
        // compared below.
        actor->said.clear();
        director->stopped.Add([this] { ++stops; });
    }

    Director* director;
    Actor* actor;
    Actor* card;
    Actor* other;
    int stops = 0;
};

TEST_F(DirectorTest, EveryStepSizeTellsAndShowsTheSameInOrder) {
    const struct {
        double step;
        float speed;
    } cases[] = {{0.01, 1}, {0.01, 10}, {0.3, 1}, {100, 1}};
    for (const auto& [step, speed] : cases) {
        actor->said.clear();
        card->said.clear();
        card->Object().SetActive(false);
        stops = 0;
        director->Play();
        director->SetSpeed(speed);
        // The bound keeps a director that fails to end from hanging the test. The slowest case
        // needs about 2 / 0.01 = 200 steps. The step of 100 passes the whole timeline at once and
        // must still show the card twice.
        for (int i = 0; i < 300 && director->IsPlaying(); ++i) Step(step);
        EXPECT_THAT(actor->said, ElementsAre("speak", "1", "2", "9")) << step;
        EXPECT_THAT(card->said, ElementsAre("shown", "speak", "shown")) << step;
        EXPECT_EQ(stops, 1) << step;
        EXPECT_EQ(card->GetTransform().LocalPosition().x, 10) << step;
        EXPECT_TRUE(card->Object().IsActive());
        EXPECT_EQ(director->Time(), 0);
    }
}

TEST_F(DirectorTest, AJumpTellsNothingOfWhatItPasses) {
    director->Play();
    Step(0.1);
    // The jump from 0.1 to 1.5 passes both signals at 0.6, and neither may be told.
    director->SetTime(1.5);
    Step(0.1);
    EXPECT_THAT(actor->said, ElementsAre("speak"));
    director->SetTime(director->Length());
    // Setting the time to the end doesn't stop the director by itself; the next step does, and the
    // signal at 2 stays untold.
    EXPECT_EQ(stops, 0);
    Step(0.1);
    EXPECT_EQ(stops, 1);
    EXPECT_THAT(actor->said, ElementsAre("speak"));

    // Unlike running out, skipping keeps the director playing at time 2 until Stop is called. A
    // second Stop finds nothing to end and isn't counted.
    director->SkipToEnd();
    Step(0.1, 3);
    EXPECT_TRUE(director->IsPlaying());
    EXPECT_TRUE(card->Object().IsActive());  // the last frame holds
    EXPECT_EQ(director->Time(), 2);
    EXPECT_THAT(actor->said, ElementsAre("speak"));
    director->Stop();
    EXPECT_EQ(stops, 2);
    director->Stop();
    EXPECT_EQ(stops, 2);
}

TEST_F(DirectorTest, BindingsCountFromTheNextPlay) {
    director->Play();
    director->Bind(0, &other->Object());
    director->Bind(1, nullptr);
    EXPECT_EQ(director->TrackName(1), "Card motion");
    // At 0.55 the first span is on, and the running play still shows the card it was started with.
    Step(0.55);
    EXPECT_TRUE(card->Object().IsActive());
    EXPECT_FALSE(other->Object().IsActive());
    director->Stop();
    director->Play();
    Step(0.55);
    EXPECT_TRUE(other->Object().IsActive());
    // Unlike a binding, a changed signal counts at once. The step from 0.55 to 0.65 passes the two
    // markers at 0.6, which adds two "speak" to the one from each Play.
    director->SetSignal(2, "Begin");  // every marker now says the same
    Step(0.1);
    EXPECT_THAT(actor->said, ElementsAre("speak", "speak", "speak", "speak"));
}

TEST_F(DirectorTest, HidingPausesAndLosesNoSignal) {
    director->Play();
    director->Object().Get<SignalReceiver>()->Add("First", director,
                                                  [this] { director->Object().SetActive(false); });
    // The handler hides the director between two signals of the same time. "2" must wait through
    // the second step and come after the object is shown again.
    Step(1.5);
    Step(1.5);
    EXPECT_THAT(actor->said, ElementsAre("speak", "1"));
    director->Object().SetActive(true);
    Step(0.1);
    EXPECT_THAT(actor->said, ElementsAre("speak", "1", "shown", "2"));
    // Destroying the object in the middle of a play doesn't announce a stop.
    director->Object().Destroy();
    Step(5);
    EXPECT_EQ(stops, 0);
}

TEST_F(DirectorTest, HandlersMayStopAndStartAgain) {
    director->stopped.Add([this] {
        // The fixture's own handler was added first, so the count already includes the current
        // stop. The play is therefore restarted after the first stop and not after the second.
        if (stops == 1) director->Play();
    });
    director->Object().Get<SignalReceiver>()->Add("Second", director, [this] { director->Stop(); });
    director->Play();
    Step(1);
    EXPECT_EQ(stops, 1);
    // The restarted play tells nothing within the step that restarted it, or a second "speak"
    // would stand here.
    EXPECT_THAT(actor->said, ElementsAre("speak", "1", "2"));
    Step(1);
    EXPECT_EQ(stops, 2);
    EXPECT_FALSE(director->IsPlaying());
}

TEST_F(DirectorTest, WithoutATimelineTheEndIsToldAllTheSame) {
    ExpectLog("has no timeline to play");
    director->SetTimeline(nullptr);
    director->Play();
    // The end is told in the next step and not from within Play, so a caller can still add its
    // handlers after Play.
    EXPECT_EQ(stops, 0);
    Step(0.1);
    EXPECT_EQ(stops, 1);
    EXPECT_THAT(log, ElementsAre("The director of 'Stage' has no timeline to play"));
}

}  // namespace
}  // namespace Velmora
