/*
 * Tests the framework's screen parts in a small scene: the number counter, shared text sizes,
 * localized text, scroll views with their pages, and touch gestures. The fixture builds the boxes,
 * labels and scroll views. The tests then let frames or seconds pass with Step and Run where
 * layout, tweens or gestures need them before the results are compared.
 */
#include "engine/register_components.h"
#include "engine/rendering/display.h"
#include "store/framework/input/input_system.h"
#include "store/framework/tests/framework_test.h"
#include "store/framework/text/localization.h"
#include "store/framework/ui/numeral_tweener.h"
#include "store/framework/ui/scroll_paging_animator.h"
#include "store/framework/ui/scroll_view_controller.h"
#include "store/framework/ui/text_wrapper.h"
#include "store/framework/util/reflection_utils.h"
#include "store/framework/util/scene_helpers.h"

namespace Velmora {
namespace {

class FrameworkScreen : public FrameworkTest {
protected:
    FrameworkScreen() { AddEngineAssets(game->application.Get<Assets>(), "content"); }

    SceneObject& Box(std::string_view name, Vector2 size, Vector2 position = {0, 0},
                     SceneObject* parent = nullptr) {
        SceneObject& object = game->application.GetWorld().Create(name, parent);
        UiRect& rect = object.Add<UiRect>();
        rect.SetSize(size);
        rect.SetAnchoredPosition(position);
        return object;
    }
    TextWrapper& Text(std::string_view text) {
        SceneObject& object = Box("Text", {200, 60});
        Label& label = object.Add<Label>();
        label.SetText(text);
        label.SetMinFontSize(5);
        return object.Add<TextWrapper>();
    }
    // Five children in a row, each as wide as the view.
    ScrollView& Row() {
        ScrollView& view = Box("View", {100, 100}).Add<ScrollView>();
        view.horizontal = true, view.vertical = false;
        SceneObject& content = Box("Content", {500, 100}, {200, 0}, &view.Object());
        view.content = content.GetRect();
        // The children are 100 wide and stand 100 apart, from -200 to 200, so they fill the 500 of
        // the content without gaps.
        for (int i = 0; i < 5; ++i) Box("Child", {100, 100}, {i * 100 - 200, 0}, &content);
        return view;
    }
};

TEST_F(FrameworkScreen, ACounterReportsItsWayAndArrivesOnce) {
    NumeralTweener& counter = game->Add<NumeralTweener>();
    std::vector<std::int64_t> shown, arrivals;
    counter.onValueChanged.Add([&](std::int64_t value) { shown.push_back(value); });
    counter.onComplete.Add([&](std::int64_t value) { arrivals.push_back(value); });
    counter.Initialize(100, 1);
    counter.Add(50);
    Run(0.3);
    // Comes while the counter is still on its way to 150 and moves the goal to 160. The 150 is
    // never announced as an arrival.
    counter.Add(10);
    Run(2);
    EXPECT_GT(shown.size(), 10u);
    // The goal itself goes to onComplete alone, so the values shown on the way lie strictly
    // between 100 and 160.
    EXPECT_TRUE(std::ranges::is_sorted(shown) && shown.front() > 100 && shown.back() < 160);

    counter.Add(1);  // ends as soon as the number is reached
    Run(0.7);
    EXPECT_THAT(arrivals, ElementsAre(160, 161));
    counter.Subtract(61);
    // Ending the tween with true counts as arriving at 161 - 61 = 100, and the two seconds after
    // it must not bring a second arrival.
    counter.KillTween(true);
    Run(2);
    EXPECT_THAT(arrivals, ElementsAre(160, 161, 100));
}

TEST_F(FrameworkScreen, TextsShareTheSmallestSizeAndFollowTheLanguage) {
    TextWrapper &brief = Text("Hi"),
                &wordy = Text("A very long line that has to shrink a great deal to fit in");
    UnifyTextSize& group = game->Add<UnifyTextSize>();
    group.AddText(brief);
    group.AddText(wordy);
    game->Step(2);
    // On its own "Hi" would be larger, but the group gives it the size to which the long text had
    // to shrink.
    EXPECT_LT(brief.FontSize(), 30);
    EXPECT_NEAR(brief.FontSize(), wordy.FontSize(), 1);
    wordy.SetText("Ho");
    group.RecalculateBestFit();
    game->Step(2);
    // With "Ho" in place of the long text nothing holds the shared size down any more, once
    // RecalculateBestFit has asked for a new measurement.
    EXPECT_GT(brief.FontSize(), 30);

    Ship("L10N_en", R"({"hi": "Hello"})");
    Ship("L10N_fr", R"({"hi": "Salut"})");
    // The object is switched off while the component is added, so that localizedStringId is set
    // before the component becomes active and looks up its text.
    brief.Object().SetActive(false);
    ReflectionUtils::SetMemberValue("localizedStringId", brief.Object().Add<FrameworkLocalizedText>(), "hi");
    brief.Object().SetActive(true);
    EXPECT_EQ(brief.Text(), "Hello");
    brief.StrikeThrough();
    brief.SetOutlineColor(White);
    Localization::Instance().ChangeLanguageAskedByPlayer(Localization::Language::French);
    game->Step(2);
    EXPECT_EQ(brief.Text(), "Salut");
    // The strike-through outlives the change of language. Its tag stands only in the label, while
    // the wrapper's Text() gives the plain words.
    EXPECT_EQ(brief.Object().Get<Label>()->Text(), "<s>Salut");
    // The outline set on one text must not reach the other, although both labels were made alike.
    EXPECT_NE(wordy.Object().Get<Label>()->Style()->letters.outlineColor, White);

    ExpectLog("Could not find text component on Empty");
    game->Add<TextWrapper>("Empty").SetText("lost");
}

// An animator without a clock: it only notes whether it runs, and the test calls onUpdate by hand.
struct Driver : IAnimator {
    void Start() override { runs = true; }
    void Stop() override { runs = false; }
    void Pause() override {}
    void Resume() override {}
    bool runs = false;
};

TEST_F(FrameworkScreen, AChildIsBroughtIntoViewAndSpacersDoNotCount) {
    ScrollView& view = Row();
    SceneObject& content = view.content->Object();
    Box("Buffer", {0, 100}, {250, 0}, &content);
    auto& controller = view.Object().Add<ScrollViewController>();
    // Five children make four steps, so index 1 lies at 1 / 4 = 0.25; with Buffer counted it would
    // be 1 / 5. Indexes beyond either end stop at that end.
    for (const auto& [index, position] : {std::pair{1, 0.25f}, {99, 1.0f}, {-1, 0.0f}}) {
        controller.SnapTo(index);
        EXPECT_NEAR(view.HorizontalPosition(), position, 0.001) << index;
    }

    const auto driver = std::make_shared<Driver>();
    controller.Initialize(driver);
    // Child 2 lies at 2 / 4 = 0.5. The update with 0.4 leaves the driver running, the one with 0.5
    // stops it.
    controller.ScrollTo(content.Child(2));
    driver->onUpdate(0.4f);
    EXPECT_TRUE(driver->runs && driver->backward);
    driver->onUpdate(0.5f);
    EXPECT_FALSE(driver->runs);
}

TEST_F(FrameworkScreen, PagesTurnWithinTheirEnds) {
    ScrollView& view = Row();
    auto& pages = view.Object().Add<ScrollPagingAnimator>();
    pages.content = &view.content->Object();
    std::vector<int> announced;
    pages.onScroll.Add([&](int page) { announced.push_back(page); });
    pages.InitialiseTweener();
    game->Step();
    // The row already shows page 0, so this announces nothing. Index 10 is cut to the last page,
    // 4; GoToNext stays there but announces 4 again; GoToPrevious leads to 3, at position 3 / 4.
    pages.GoToIndex(0);
    pages.GoToIndex(10);
    pages.GoToNext();
    pages.GoToPrevious();
    Run(1);
    EXPECT_THAT(announced, ElementsAre(4, 4, 3));
    EXPECT_NEAR(view.HorizontalPosition(), 0.75, 0.001);
}

TEST_F(FrameworkScreen, TouchesBecomeGestures) {
    Input& input = game->application.Get<Input>();
    InputSystem& gestures = game->application.Get<InputSystem>();
    gestures.holdThreshold = gestures.dragThreshold = 10;
    gestures.holdInterval = 1;
    std::string log;
    gestures.onTouch.Add([&](Vector2) { log += "touch "; });
    gestures.onHold.Add([&] { log += "hold "; });
    gestures.onDrag.Add([&](Vector2 from, Vector2 to) { log += Format("drag{0} ", to.x - from.x); });
    gestures.onMultiTouch.Add([&](Vector2, Vector2) { log += "two "; });
    gestures.onMultiDrag.Add(
        [&](Vector2, Vector2, float pinch, float angle) { log += Format("{0:0.0}/{1:0} ", pinch, angle); });
    gestures.onMultiTouchEnd.Add([&] { log += "one "; });
    gestures.onTouchEnd.Add([&] { log += "end "; });
    game->application.Get<AndroidInputMonitor>().onBackButtonPressed.Add([&] { log += "back"; });

    input.Press(0, {100, 100});
    // A move of 5 stays below the dragThreshold of 10, so the finger still counts as resting.
    // Three seconds with a holdInterval of 1 give a single hold.
    input.Move(0, {105, 100});
    Run(3);
    // The drag is measured from the last position, 105, and not from the first touch: 200 - 105 =
    // 95.
    input.Move(0, {200, 100});
    Run(0.2);
    input.Press(1, {300, 100});
    Run(0.2);
    // The other finger rests at (200, 100). The gap grows from 100 by a tenth of the display's
    // height, which is the pinch of 0.1, and the line between the fingers turns from level to
    // upright, 90 degrees. The lift follows before any time has passed, yet the move is still
    // reported.
    input.Move(1, {200, 200 + game->application.Get<Display>().Size().y / 10});
    input.Lift(1);
    Run(0.3);
    input.Lift(0);
    Run(0.2);
    input.HoldBack(true);
    Run(0.2);
    EXPECT_EQ(log, "touch hold drag95 two 0.1/90 one two end back");
}

TEST(FrameworkGeometry, AnglesOfDirections) {
    // Forward is +z: a direction to the right turns the yaw to 90, and one that points upwards has
    // a negative pitch.
    const std::pair<Vector3, Vector3> cases[] = {
        {{1, 0, 0}, {0, 90, 0}}, {{0, 1, 1}, {-45, 0, 0}}, {{-1, 0, 1}, {0, -45, 0}}};
    for (const auto& [direction, angles] : cases)
        EXPECT_LT(glm::distance(Vector3Extensions::YawPitchFromForward(direction), angles), 0.001f);
    // The range leaves out -180 and includes 180, so each direction has one angle.
    EXPECT_EQ(MathUtils::ConvertAngleBetweenMinus180And180(-180), 180);
}

}  // namespace
}  // namespace Velmora
