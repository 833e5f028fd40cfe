/*
 * Checks clips from their text to the moved object, alone and inside motion graphs. The fixture
 * puts up a Stage with an animator and a child Lamp at (1, 2, 3), which serves as the rest that
 * missing weight falls back to. Make reads a clip from text; the tests either apply it at a fixed
 * time or hang it into a graph, which moves on with Step. Expected values are worked out from the
 * keys, the weights and that rest.
 */
#include "engine/animation/clip.h"

#include "engine/animation/motion_graph.h"
#include "engine/animation/tests/stage.h"
#include "engine/files/temporary_folder.h"
#include "engine/rendering/camera.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ClipTest : public StageTest {
protected:
    // The last argument is the name a clip has if its text gives none.
    std::shared_ptr<const Clip> Make(const std::string& text) {
        return std::make_shared<const Clip>(Clip::Read(TextNode::Parse(text, "clip.yaml"), "Clip"));
    }
    // Has to stand before lamp, whose initializer looks it up in here.
    SceneObject& stage =
        Put("{ name: Stage, components: [ Animator ], children: [ { name: Lamp, position: [1, 2, 3], "
            "components: [ Actor ] } ] }");
    Actor& lamp = *stage.Find("Lamp")->Get<Actor>();
};

TEST_F(ClipTest, MovesPlacementsActivityAndDescribedFields) {
    const auto clip = Make(R"(
moves:
  .: { rotation.y: { 0: 0, 1: 90 } }
  Lamp:
    position.x: { steps: { 0: 5, 0.5: 7 } }
    scale: { 0: 0, 1: [1, 2, 3] }
    active: { steps: { 0: true, 0.8: false } }
    Actor.opacity: { smooth: { 0: 0, 1: 1 } }
    Actor.color.a: 0.25
)");
    // No length is given, so it comes from the last key.
    EXPECT_EQ(clip->length, 1);
    // At 0.5 the step to 7 has just been reached, the scale is half of (1, 2, 3) from a 0 that
    // stands for all three axes, and the smooth curve is at its middle, which is 0.5 as well.
    ApplyClip(stage, clip, 0.5f);
    const Transform& place = lamp.GetTransform();
    EXPECT_NEAR(stage.GetTransform().Angles().y, 45, 0.01f);
    EXPECT_EQ(place.LocalPosition(), Vector3(7, 2, 3));  // the other axes are free for others
    EXPECT_EQ(place.LocalScale(), Vector3(0.5f, 1, 1.5f));
    EXPECT_FLOAT_EQ(lamp.opacity, 0.5f);
    EXPECT_EQ(lamp.color, Color(1, 1, 1, 0.25f));
    EXPECT_TRUE(lamp.Object().IsActive());
    // Past the key at 0.8, which switches the lamp off.
    ApplyClip(stage, clip, 0.9f);
    EXPECT_FALSE(lamp.Object().IsActive());
}

// The text names the field directly under Camera, though it lives in the settings record.
TEST_F(ClipTest, MovesFieldsOfRecordsInsideAComponent) {
    const Camera& camera = stage.Add<Camera>();
    ApplyClip(stage, Make("{ moves: { .: { Camera.fieldOfView: 33 } } }"), 0);
    EXPECT_EQ(camera.settings.fieldOfView, 33);
}

// Mistakes in the text throw while it is read, with file and line where the place is known. A path
// that no object answers to is different: the clip is fine by itself, so it shows only when bound
// to a stage and just logs a warning.
TEST_F(ClipTest, TellsMistakesWithPlaceAndName) {
    const struct {
        const char* text;
        const char* message;
    } cases[] = {
        {"moves: { .: { Lamb.size: 1 } }", "clip.yaml:1: there is no component class 'Lamb'"},
        {"moves: { .: { Actor.size: 1 } }", "clip.yaml:1: Actor has no field 'size'"},
        {"moves: { .: { position.w: 1 } }", "clip.yaml:1: 'position.w' has no part 'w'"},
        {"moves: { .: { position.x: { soon: 1 } } }", "clip.yaml:1: 'soon' is no time"},
        {"{ length: 1, events: [ { at: 2, call: Speak } ] }", "an event outside of its length"},
    };
    for (const auto& example : cases) {
        EXPECT_THAT([&] { Make(example.text); },
                    testing::ThrowsMessage<TextError>(HasSubstr(example.message)));
    }
    EXPECT_THAT([&] { Read("animators: [ { name: A, states: [ { name: S, clip: Lost } ] } ]"); },
                testing::ThrowsMessage<TextError>("movements.yaml:1: There is no Clip 'Lost'"));

    ApplyClip(stage, Make("{ name: Odd, moves: { Chair: { position.x: 1 } } }"), 0);
    EXPECT_THAT(log, ElementsAre("Clip 'Odd' moves 'Chair', which 'Stage' doesn't have"));
}

// The folder is part of the key that finds the clip, but not of its name.
TEST_F(ClipTest, IsNamedAfterItsFile) {
    const TemporaryFolder folder;
    CreateFolder(folder / "Panels");
    WriteFile(folder / "Panels/Slide.clip.yaml", "moves: { .: { position.x: 1 } }");
    application.Get<Assets>().AddRoot(folder);
    EXPECT_EQ(application.Get<Assets>().Get<Clip>("Panels/Slide")->name, "Slide");
}

TEST_F(ClipTest, JobsChangeThePoseBelowThem) {
    MotionGraph graph(*stage.Get<Animator>());
    const auto clip = graph.AddClip(Make("{ moves: { Lamp: { position: [7, 7, 7] } } }"));
    const auto job = graph.AddJob([&](Pose& pose, Rig& rig) {
        // The second channel of a position is y. Assigning replaces what the clip put there, so y
        // becomes 1 while x and z keep the clip's 7; adding would have left a weight of 2.
        pose.At(rig.ChannelOf(lamp.Object(), AnimatedProperty::Own::Position) + 1) = {.sum = 1, .weight = 1};
    });
    graph.Connect(clip, job, 0);
    graph.SetSource(job);
    Step(0.1);
    EXPECT_EQ(lamp.GetTransform().LocalPosition(), Vector3(7, 1, 7));
}

TEST_F(ClipTest, GraphsMixWithFreeWeights) {
    Animator& animator = *stage.Get<Animator>();
    MotionGraph graph(animator);
    const auto base = graph.AddClip(Make("{ length: 1, moves: { Lamp: { position.x: 10 } } }"));
    const auto lift = graph.AddClip(Make("{ moves: { Lamp: { position: { 0: 1, 1: 3 } } } }"));
    // Joined with weight 0, so it has no say until its weight is set further down.
    const auto other = graph.AddClip(Make("{ length: 1, moves: { Lamp: { position.x: 20 } } }"));
    const auto layers = graph.AddLayers(2);
    const auto mixer = graph.AddMixer(2);
    graph.Connect(base, layers, 0);
    graph.Connect(lift, layers, 1);
    graph.SetAdditive(layers, 1, true);
    graph.Connect(layers, mixer, 0, 1);
    graph.Connect(other, mixer, 1, 0);
    graph.SetSource(mixer);
    graph.Play(lift);
    const auto place = [&] { return lamp.GetTransform().LocalPosition(); };

    Step(0.5);
    // At 0.5 the lift is at 2, which is 1 more than at its beginning, in all three axes. That goes
    // on top of the base's 10 in x and of the lamp's own 2 and 3 in y and z.
    EXPECT_EQ(place(), Vector3(11, 3, 4));  // the base and half of the lift, over the rest in y and z
    graph.SetWeight(mixer, 0, 0.5f);
    graph.SetWeight(mixer, 1, 0.25f);
    Step(0);
    // The weights add up to 0.75, so x takes the last quarter from its rest of 1: 5.5 + 5 + 0.25 =
    // 10.75. In y and z no clip has weight, so the rest counts in full and only the lift's offset
    // is halved.
    EXPECT_EQ(place(), Vector3(0.5f * 11 + 0.25f * 20 + 0.25f * 1, 2.5f, 3.5f));
    graph.SetWeight(mixer, 0, 0);
    graph.SetWeight(mixer, 1, 0);
    // A step of no length is enough to show new weights, and without any weight the lamp is back
    // at its rest.
    Step(0);
    EXPECT_EQ(place(), Vector3(1, 2, 3));
    // The layers already feed the mixer, so this would close a circle.
    EXPECT_THROW(graph.Connect(mixer, layers, 0), ArgumentError);
}

TEST_F(ClipTest, EventsOfAClipThatFadesOutAllCome) {
    // The calls are looked for on the animator's own object, which has no actor yet; the lamp's is
    // a different one.
    stage.Add<Actor>();
    MotionGraph graph(*stage.Get<Animator>());
    const auto landing = graph.AddClip(
        Make("{ length: 2, events: [ { at: 0, call: Speak }, { at: 2, call: Count, with: 2 } ] }"));
    const auto mixer = graph.AddMixer(1);
    graph.Connect(landing, mixer, 0, 0);
    graph.SetSource(mixer);
    graph.Play(landing);
    Step(1);
    EXPECT_THAT(stage.Get<Actor>()->said, ElementsAre("shown"));  // nobody sees it
    // Going back to 0 makes the event at exactly 0 due again, this time with weight.
    graph.SetTime(landing, 0);
    graph.SetWeight(mixer, 0, 1);
    Step(1);
    graph.SetWeight(mixer, 0, 0);
    // The weight is already 0 when this step crosses the end at 2, but the clip had weight in the
    // step before, so its last event is still called.
    Step(1.5);
    EXPECT_THAT(stage.Get<Actor>()->said, ElementsAre("shown", "speak", "2"));
    EXPECT_THAT(log, IsEmpty());
}

}  // namespace
}  // namespace Velmora
