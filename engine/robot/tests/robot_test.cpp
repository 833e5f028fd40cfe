/*
 * Plays short scripts against a small authored menu and checks the answer: an empty string when
 * the script passed, a sentence that names the failed step and its reason when it didn't, or a
 * TextError when the script itself makes no sense. The tests also look at the labels, the touches
 * and the values behind the script, so that a step can't merely claim success. The fixture builds
 * the menu anew for each test. Within a test, clicks and switches stay in force for the scripts
 * that follow, so their order counts.
 */
#include "engine/robot/robot.h"

#include <gmock/gmock.h>

#include "engine/input/input.h"
#include "engine/rendering/camera.h"
#include "engine/space/space.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/tests/ui_test.h"

namespace Velmora {
namespace {

// Shade comes after Play, so once it is active it lies over the button. Volume keeps to the right
// edge and Play to the left, so a drag from one to the other pulls the slider down to 0.
constexpr const char* Menu = R"(
name: Menu
components: [ UiRect: { at: Fill } ]
children:
  - name: Play
    components:
      - UiRect: { at: BottomLeft, position: [20, 20], size: [200, 80] }
      - Image
      - Button
    children: [ { name: Text, components: [ UiRect: { at: Fill }, Label: { text: Play now } ] } ]
  - name: Greeting
    components: [ UiRect: { at: Top, size: [600, 80] }, Label: { text: Hello } ]
  - name: Volume
    components: [ UiRect: { at: Right, size: [200, 40] }, Image, Slider ]
  - name: Shade
    active: false
    components: [ UiRect: { at: Fill }, Image ]
  - name: Beyond
    components: [ UiRect: { at: BottomLeft, position: [-900, 0] }, Image ]
)";

struct RobotTest : UiTest {
    SceneObject& menu = Author(Menu);
    RobotTest() {
        menu.Find("Play")->Get<Button>()->clicked.Add(
            [this] { menu.Find("Greeting")->Get<Label>()->SetText("Welcome"); });
        Step();
    }
};

TEST_F(RobotTest, TapsDragsAndLooks) {
    // 'Play' finds the label 'Play now', and the touch on it clicks the button around it. The
    // slider is 200 pixels wide, so a drag by 300 carries it past its end and the value stops at
    // 1.
    EXPECT_EQ(PlayScript(R"(
- wait for: Menu/Play
- tap: { text: Play }
- wait for: { text: Welcome, in: Menu/Greeting }
- wait until gone: { text: Hello }
- drag: Menu/Volume
  by: [300, 0]
- wait for: Volume:Slider.value
  is: 1
- drag: Volume
  to: Play
  seconds: 0.1
- wait for: Volume:Slider.value
  is: 0
- wait: 0.5
- frames: 2
- back:
)"),
              "");
    EXPECT_TRUE(application.Get<Input>().Touches().empty());
}

// Half of the button lies below a board, and one corner of it below something that nobody sees.
TEST_F(RobotTest, TouchesWhateverItSeesOfItsTarget) {
    SceneObject& board = Author(R"(
name: Board
components: [ UiRect: { at: BottomLeft, position: [130, 0], size: [400, 200] }, Image ]
)");
    std::vector<Vector2> points;
    const auto tap = [&](std::int64_t seed) {
        Random random(seed);
        const Target::Sight sight = Target::Aim(Target::ReachObject(*menu.Find("Play")), random);
        if (sight.problem.empty()) points.push_back(sight.point);
        return sight.problem;
    };
    for (int seed = 0; seed < 40; ++seed) EXPECT_EQ(tap(seed), "");
    // The button spans x from 20 to 220 and the board begins at 130, which leaves 130 - 20 = 110
    // pixels of its width in sight.
    const Rect seen{{20, 20}, {110, 80}};
    Vector2 low = points.front(), high = low;
    for (const Vector2& point : points) {
        EXPECT_TRUE(seen.Contains(point)) << point.x << " " << point.y;
        low = glm::min(low, point), high = glm::max(high, point);
    }
    // Aiming at the middle each time would stay inside the area too; only the spread shows that
    // the whole of it is used.
    EXPECT_GT(high.x - low.x, 80);
    EXPECT_GT(high.y - low.y, 60);

    // The clear board no longer hides the button but still takes touches, so points on the
    // button's right part are now picked and come back with a problem.
    board.Get<Image>()->SetOpacity(0);
    std::set<std::string> problems;
    // 28 characters are just the beginning that is expected below. The set keeps each text once
    // and sorted, so both outcomes have to turn up among the forty seeds, and no third one.
    for (int seed = 0; seed < 40; ++seed) problems.insert(tap(seed).substr(0, 28));
    EXPECT_THAT(problems, testing::ElementsAre("", "'Canvas/Board' lies over it "));
}

TEST_F(RobotTest, SaysWhatItWaitedFor) {
    struct Case {
        const char* steps;
        const char* failure;
    };
    // None of these steps changes the menu, so the cases can share it. Steps count from 1, and
    // without 'within' a step gives up after 10 seconds.
    const Case cases[] = {
        {"- tap: Menu/Shop\n  within: 2",
         "steps:1: waited 2 s to tap 'Menu/Shop', but there is no such object"},
        {"- frames: 1\n- wait for: Shade", "steps:2: waited 10 s for 'Shade', but it is switched off"},
        {"- tap: Beyond", "steps:1: waited 10 s to tap 'Beyond', but it lies outside of the screen"},
        {"- wait for: { text: Bye, in: Menu }",
         "steps:1: waited 10 s for the text 'Bye' in 'Menu', but what can be read there is 'Play now', "
         "'Hello'"},
        {"- wait until gone: Greeting", "steps:1: waited 10 s for 'Greeting' to go, but it is still there"},
        {"- wait for: Volume:Slider.value\n  is: 0.5",
         "steps:1: waited 10 s for 'Volume:Slider.value' to be 0.5, but it is 0"},
        {"- tap: { id: Shop }", "steps:1: waited 10 s to tap the id 'Shop', but there is no such object"},
    };
    for (const Case& expected : cases) EXPECT_EQ(PlayScript(expected.steps), expected.failure);

    menu.Find("Shade")->SetActive(true);
    EXPECT_EQ(PlayScript("- tap: Play"),
              "steps:1: waited 10 s to tap 'Play', but 'Canvas/Menu/Shade' lies over it");
    for (const char* nonsense : {"- jump: Play", "- tap: Play\n  twice: true", "- {}"})
        EXPECT_THROW(PlayScript(nonsense), TextError) << nonsense;
}

TEST_F(RobotTest, EndsWithTheGame) {
    menu.Find("Play")->Get<Button>()->clicked.Add([this] { application.Quit(); });
    EXPECT_EQ(PlayScript("- tap: Play\n- wait: 1"), "steps:2: the game ended before the last step");
}

TEST_F(RobotTest, FindsByTheIdsThatTheGameGives) {
    struct Host : RobotHost {
        std::vector<Ref<SceneObject>> starts;
        std::vector<Ref<SceneObject>> FindById(std::string_view id) const override { return starts; }
    } host;
    // The host offers all three for any id. Shade is switched off and Greeting lies outside of
    // Play, so only Play/Text is left, and a touch on it clicks the button above.
    host.starts = {menu.Find("Shade"), menu.Find("Greeting"), menu.Find("Play/Text")};
    EXPECT_EQ(PlayScript("- tap: { id: Start, in: Play }\n- wait for: { text: Welcome }", host), "");
}

TEST_F(RobotTest, ComparesTheValuesThatTheGameNames) {
    static std::uint64_t coins;
    // At 2^60 a double moves in steps of 256 and would lose the 3 coins. The equal bounds below,
    // 2^60 + 3, pass only if the value is compared as a whole number.
    coins = (1ull << 60);
    RobotWords::AddValue("test coins", [] { return coins; });
    RobotWords::AddValueOf("test name of",
                           [](const std::string& id) { return id == "Inn" ? "Sun" : RobotValue(); });
    menu.Find("Play")->Get<Button>()->clicked.Add([] { ++coins; });
    EXPECT_EQ(PlayScript(R"(
- note: test coins
- repeat: 3
  steps: [ tap: Play, tap if there: Shade ]
- { expect: test coins, rose by: 3, at least: 1152921504606846979, at most: 1152921504606846979 }
- { expect: test name of Inn, is: Sun }
)"),
              "");
    // Goes on from the 2^60 + 3 that the first script left: one tap makes it end in 980, where a
    // rise by 2 would need 981.
    EXPECT_THAT(PlayScript("- note: test coins\n- tap: Play\n- { expect: test coins, rose by: 2 }"),
                testing::HasSubstr("to rise by 2, but it is 1152921504606846980"));
    EXPECT_THAT(PlayScript("- { expect: test name of Mill, is: Sun }"),
                testing::HasSubstr("doesn't know it"));
}

TEST_F(RobotTest, NoStepPassesByMistake) {
    for (const char* refused :
         {"[]", "- wait: -1", "- expect: nonsense\n  is: 1", "- expect: Volume:Slider.value", "- drag: Play",
          "- restart: softly", "- include: nowhere.yaml", "- repeat: 2\n  steps: [ jump: 1 ]"})
        EXPECT_THROW(PlayScript(refused), TextError) << refused;
    // '100' must not be found in '1000 coins', although 'Play' is found in 'Play now'. That script
    // has to come before the one with the taps, which set the greeting to Welcome.
    menu.Find("Greeting")->Get<Label>()->SetText("1000 coins");
    for (const char* failing :
         {"- wait until gone: Tpyo/Nothing", "- tap: [99999, -5]", "- wait for: { text: 100 }",
          "- { repeat: 2, until: Shade, steps: [ tap: Play ] }"})
        EXPECT_NE(PlayScript(failing), "") << failing;
    menu.Find("Shade")->SetActive(true);
    EXPECT_NE(PlayScript("- wait for: { text: Play now }"), "") << "under an opaque screen";
}

TEST_F(RobotTest, TwoFingersPinchAndTwist) {
    std::vector<Vector2> arms;
    // Samples the line between the two fingers in each frame that has both down; the first and
    // last samples show what the gesture did.
    application.At(FrameStep::LateUpdate).Add(&menu, [&] {
        const std::vector<Touch>& touches = application.Get<Input>().Touches();
        if (touches.size() == 2) arms.push_back(touches[0].position - touches[1].position);
    });
    ASSERT_EQ(PlayScript("- pinch: 2"), "");
    EXPECT_NEAR(glm::length(arms.back()) / glm::length(arms.front()), 2, 0.01);
    arms.clear();
    ASSERT_EQ(PlayScript("- twist: 90"), "");
    // Lines at right angles have a dot product of 0. Which way the fingers turned isn't checked.
    EXPECT_NEAR(glm::dot(arms.back(), arms.front()), 0, 1);
    EXPECT_TRUE(application.Get<Input>().Touches().empty());
}

TEST_F(RobotTest, RoamsAndNoticesErrorsAndAScreenThatTakesNoTouch) {
    EXPECT_EQ(PlayScript("- roam: 30"), "");
    EXPECT_EQ(menu.Find("Greeting")->Get<Label>()->ShownText(), "Welcome");

    application.Post([] { WriteLog(LogSeverity::Error, "a fault on the way"); });
    EXPECT_THAT(PlayScript("- roam: 30"), testing::HasSubstr("there is an error in the log"));
    ExpectLog("a fault on the way");
    errors.clear();

    // Shade covers the menu and has nothing that reacts to a touch, so roaming gets no answer.
    menu.Find("Shade")->SetActive(true);
    EXPECT_THAT(PlayScript("- roam: 30"), testing::HasSubstr("has taken no touch"));
}

// A card that is pulled out of its list becomes a building under the same finger.
class Card : public Component, public DragHandler {
public:
    Ref<ScrollView> list;
    Ref<SceneObject> building;
    int finger = -100;

    void OnBeginDrag(PointerEvent& event) override { list->OnBeginDrag(event); }
    void OnDrag(PointerEvent& event) override {
        // Inside the list the drag only scrolls it. Outside, the card gives up the drag and keeps
        // the finger's number, by which OnUpdate then finds the touch itself.
        if (list->Object().GetRect()->Contains(event.position, nullptr)) return list->OnDrag(event);
        event.isDragging = false;
        event.draggedObject = nullptr;
        finger = event.finger;
    }
    void OnUpdate() override {
        const Touch* touch = Application::Current().Get<Input>().Find(finger);
        if (!touch) return;
        // Of the things in this test only the ground is on this layer, so neither the lots nor the
        // building itself stop the ray.
        const RaycastHit ground = Application::Current().Get<Space>().Raycast(
            Camera::Main()->ScreenRay(touch->position), 1000, LayerBit("GridFailSafe"));
        if (ground) building->GetTransform().SetPosition(ground.point);
    }
};

class LotFinder : public Component {
public:
    std::string met;
    void OnTriggerEnter(const Collision& collision) override { met += "+" + collision.collider->Name(); }
    void OnTriggerLeave(const Collision& collision) override { met += "-" + collision.collider->Name(); }
};

TEST_F(RobotTest, DragsACardFromItsListOntoALot) {
    const auto put = [&](const char* name, const Vector3& position, const Vector3& size, const char* layer) {
        SceneObject& object = world.Create(name);
        object.GetTransform().SetPosition(position);
        object.SetLayer(LayerNumber(layer));
        object.Add<BoxCollider>().SetSize(size);
        return Ref(&object);
    };
    const auto camera = Ref(&world.Create("Camera").Add<Camera>());
    camera->isMain = true;
    camera->GetTransform().SetPosition({0, 20, 0});
    camera->GetTransform().SetAngles({90, 0, 0});
    put("Ground", {0, -0.5f, 0}, {100, 0, 100}, "GridFailSafe");
    // The lots meet at z = 2. The building is 1 deep, so with its middle between 1.5 and 2.5 it
    // touches both, and it enters Second before it leaves First.
    put("First", {0, 0, 0}, {4, 0, 4}, "Grid");
    put("Second", {0, 0, 4}, {4, 0, 4}, "Grid");
    const Ref<SceneObject> building = put("Building", {50, 0, 0}, {1, 2, 1}, "GridDetection");
    building->Get<BoxCollider>()->SetTrigger(true);
    LotFinder& finder = building->Add<LotFinder>();

    SceneObject& list = Author(R"(
name: List
components: [ UiRect: { at: WideBottom, size: [0, 160] }, Image, ScrollView: { horizontal: true, vertical: false, content: Cards } ]
children:
  - name: Cards
    components: [ UiRect: { at: Left, size: [3000, 160] } ]
    children: [ { name: Cottage, components: [ UiRect: { at: Left, position: [560, 0], size: [140, 140] }, Image ] } ]
)");
    Card& card = list.Find("Cards/Cottage")->Add<Card>();
    card.list = list.Get<ScrollView>();
    card.building = building;
    menu.SetActive(false);
    Step();

    EXPECT_EQ(PlayScript("- drag: Cottage\n  to: Second"), "");
    EXPECT_EQ(finder.met, "+First+Second-First");
    // A line from the camera at (0, 20, 0) through the lot's middle at (0, 0, 4) meets the ground
    // at -0.5 where z = 4 * 20.5 / 20 = 4.1, hence the margin.
    EXPECT_LT(glm::distance(building->GetTransform().Position(), Vector3(0, -0.5f, 4)), 0.2f);
}

}  // namespace
}  // namespace Velmora
