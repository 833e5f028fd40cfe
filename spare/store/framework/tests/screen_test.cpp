/*
 * Checks number counters, scrolling, paging and angle helpers in a scene built by hand. The scroll
 * tests share one row of five children whose geometry makes the expected positions easy to work
 * out: the content is 500 wide in a view of 100, which leaves 400 to scroll, so each child is a
 * quarter of the way.
 */
#include "engine/register_components.h"
#include "spare/store/framework/testing/framework_test.h"
#include "spare/store/framework/ui/numeral_tweener.h"
#include "spare/store/framework/ui/scroll_paging_animator.h"
#include "spare/store/framework/ui/scroll_view_controller.h"
#include "spare/store/framework/util/scene_helpers.h"

namespace Velmora {
namespace {

class SpareScreen : public FrameworkTest {
protected:
    SpareScreen() { AddEngineAssets(game->application.Get<Assets>(), "content"); }

    SceneObject& Box(std::string_view name, Vector2 size, Vector2 position = {0, 0},
                     SceneObject* parent = nullptr) {
        SceneObject& object = game->application.GetWorld().Create(name, parent);
        UiRect& rect = object.Add<UiRect>();
        rect.SetSize(size);
        rect.SetAnchoredPosition(position);
        return object;
    }
    // Five children in a row, each as wide as the view.
    ScrollView& Row() {
        ScrollView& view = Box("View", {100, 100}).Add<ScrollView>();
        view.horizontal = true, view.vertical = false;
        // Positions are those of centres: at x = 200 the content's left edge is 200 - 250 = -50,
        // just where the view's begins. The row thus starts at scroll position 0 with the first
        // child in view.
        SceneObject& content = Box("Content", {500, 100}, {200, 0}, &view.Object());
        view.content = content.GetRect();
        for (int i = 0; i < 5; ++i) Box("Child", {100, 100}, {i * 100 - 200, 0}, &content);
        return view;
    }
};

TEST_F(SpareScreen, ACounterReportsItsWayAndArrivesOnce) {
    NumeralTweener& counter = game->Add<NumeralTweener>();
    std::vector<std::int64_t> shown, arrivals;
    counter.onValueChanged.Add([&](std::int64_t value) { shown.push_back(value); });
    counter.onComplete.Add([&](std::int64_t value) { arrivals.push_back(value); });
    counter.Initialize(100, 1);
    counter.Add(50);
    Run(0.3);
    // Moves the target while the count is under way, so 150 is never reported as an arrival, only
    // 160. Neither the start value nor the final one goes through onValueChanged, as the strict
    // bounds below show.
    counter.Add(10);
    Run(2);
    EXPECT_GT(shown.size(), 10u);
    EXPECT_TRUE(std::ranges::is_sorted(shown) && shown.front() > 100 && shown.back() < 160);

    counter.Add(1);  // ends as soon as the number is reached
    Run(0.7);
    EXPECT_THAT(arrivals, ElementsAre(160, 161));
    counter.Subtract(61);
    // The target is 161 - 61 = 100. Killing with true still reports that arrival, and two more
    // seconds bring no second one.
    counter.KillTween(true);
    Run(2);
    EXPECT_THAT(arrivals, ElementsAre(160, 161, 100));
}

// Only notes whether it was started or stopped. It doesn't advance by itself, so a test calls
// onUpdate in its place.
struct Driver : IAnimator {
    void Start() override { runs = true; }
    void Stop() override { runs = false; }
    void Pause() override {}
    void Resume() override {}
    bool runs = false;
};

TEST_F(SpareScreen, AChildIsBroughtIntoViewAndSpacersDoNotCount) {
    ScrollView& view = Row();
    SceneObject& content = view.content->Object();
    Box("Buffer", {0, 100}, {250, 0}, &content);
    auto& controller = view.Object().Add<ScrollViewController>();
    // Child 1 lies at 100 / 400 = 0.25. Indices beyond either end are held to the last and first
    // child, and the sixth child of no width doesn't shift the result.
    for (const auto& [index, position] : {std::pair{1, 0.25f}, {99, 1.0f}, {-1, 0.0f}}) {
        controller.SnapTo(index);
        EXPECT_NEAR(view.HorizontalPosition(), position, 0.001) << index;
    }

    const auto driver = std::make_shared<Driver>();
    controller.Initialize(driver);
    // The last snap left the row at 0, and child 2 lies at 200 / 400 = 0.5. The driver must still
    // run at 0.4 and be stopped at 0.5.
    controller.ScrollTo(content.Child(2));
    driver->onUpdate(0.4f);
    EXPECT_TRUE(driver->runs && driver->backward);
    driver->onUpdate(0.5f);
    EXPECT_FALSE(driver->runs);
}

TEST_F(SpareScreen, PagesTurnWithinTheirEnds) {
    ScrollView& view = Row();
    auto& pages = view.Object().Add<ScrollPagingAnimator>();
    pages.content = &view.content->Object();
    std::vector<int> announced;
    pages.onScroll.Add([&](int page) { announced.push_back(page); });
    pages.InitialiseTweener();
    game->Step();
    // Page 0 is already showing, so nothing is announced. Index 10 becomes page 4, the next page
    // is 4 again, and the previous one is 3, at 3 / 4 = 0.75.
    pages.GoToIndex(0);
    pages.GoToIndex(10);
    pages.GoToNext();
    pages.GoToPrevious();
    Run(1);
    EXPECT_THAT(announced, ElementsAre(4, 4, 3));
    EXPECT_NEAR(view.HorizontalPosition(), 0.75, 0.001);
}

TEST(SpareGeometry, AnglesOfDirections) {
    const std::pair<Vector3, Vector3> cases[] = {
        {{1, 0, 0}, {0, 90, 0}}, {{0, 1, 1}, {-45, 0, 0}}, {{-1, 0, 1}, {0, -45, 0}}};
    for (const auto& [direction, angles] : cases)
        EXPECT_LT(glm::distance(Vector3Extensions::YawPitchFromForward(direction), angles), 0.001f);
    // The range excludes -180 and includes 180, so a half turn has a single value.
    EXPECT_EQ(MathUtils::ConvertAngleBetweenMinus180And180(-180), 180);
}

}  // namespace
}  // namespace Velmora
