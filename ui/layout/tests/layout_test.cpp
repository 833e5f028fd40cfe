/*
 * Builds small scenes from text, lets layout or input run on them and compares the resulting
 * numbers. The flow test waits for the general layout pass, while the grid test calls the
 * placement itself. The container and scroll tests advance by steps, as their results arise over
 * time.
 */
#include "engine/device/device.h"
#include "engine/ui/tests/ui_test.h"
#include "ui/layout/custom_grid_layout.h"
#include "ui/layout/flow_layout_group.h"
#include "ui/layout/panels.h"
#include "ui/layout/scrolling.h"
#include "ui/registration.h"

namespace Velmora {
namespace {

struct LayoutWidgetTest : UiTest {
    LayoutWidgetTest() { RegisterUiRoom(); }
};

// A row holds two children, as 30 + 10 + 30 is 70 and a third would need 110. Three rows take 3 *
// 20 + 2 * 10 = 80, so MiddleCenter starts at (100 - 70) / 2 = 15 and (100 - 80) / 2 = 10. With
// LowerRight the short row is the first, not the last.
TEST_F(LayoutWidgetTest, AFlowWrapsIntoRows) {
    // The upper left corners of five children of 30 by 20 in a rectangle of 100 by 100.
    const std::pair<const char*, std::vector<Vector2>> cases[] = {
        {"UpperLeft", {{0, 0}, {40, 0}, {0, 30}, {40, 30}, {0, 60}}},
        {"MiddleCenter", {{15, 10}, {55, 10}, {15, 40}, {55, 40}, {35, 70}}},
        {"LowerRight", {{70, 20}, {30, 50}, {70, 50}, {30, 80}, {70, 80}}}};
    for (const auto& [alignment, expected] : cases) {
        SceneObject& flow = Author(
            std::string(
                "{ name: Flow, components: [ UiRect, TrabentFlowLayoutGroup: { spacing: 10, alignment: ") +
            alignment + " } ] }");
        for (int i = 0; i < 5; ++i) AddRect(flow, {30, 20});
        LayoutNow();
        // The y of OffsetMax is negated, so that it counts downwards from the top as in the table.
        std::vector<Vector2> corners;
        for (const auto& child : flow.Children())
            corners.emplace_back(child->GetRect()->OffsetMin().x, -child->GetRect()->OffsetMax().y);
        EXPECT_EQ(corners, expected) << alignment;
        EXPECT_EQ(LayoutSizeOf(*flow.GetRect(), 1).preferred, 80);

        const UiRect& wide = AddRect(flow, {250, 20});
        LayoutNow();
        EXPECT_EQ(wide.Width(), 100);
    }
}

// Three cells take 3 * 40 + 2 * 10 = 140, so the first begins at -70. The seventh child is alone
// in the third row: half its cell gives -20, and two rows of 50 give -100.
TEST_F(LayoutWidgetTest, AGridAlignsItsShortLastRow) {
    SceneObject& grid = Author(
        "{ name: Grid, components: [ UiRect: { size: [200, 100] }, CustomGridLayout: { cellSize: 40, "
        "spacing: 10, constraintCount: 3, childAlignment: Center } ] }");
    for (int i = 0; i < 7; ++i) AddRect(grid);
    grid.Get<CustomGridLayout>()->PlaceChildren();
    EXPECT_EQ(grid.Child(0).GetTransform().LocalPosition(), Vector3(-70, 0, 0));
    EXPECT_EQ(grid.Child(6).GetTransform().LocalPosition(), Vector3(-20, -100, 0));
}

TEST_F(LayoutWidgetTest, AContainerTurnsBackInMidMove) {
    SceneObject& box = Author(
        "{ name: Box, components: [ UiRect, ExpandableContainer: { container: ., minimumHeight: 100, "
        "maximumHeight: 300, animationDuration: 0.5 } ] }");
    const auto container = box.Get<ExpandableContainer>();
    std::string events;
    container->onContainerExpanded.Add([&] { events += '+'; });
    container->onContainerCollapsed.Add([&] { events += '-'; });
    container->Expand();
    container->Expand();
    Step(6);
    EXPECT_GT(box.GetRect()->Height(), 100);
    EXPECT_LT(box.GetRect()->Height(), 300);
    // The container turns back before it reaches 300. Both calls of Expand give one plus in all,
    // Toggle and Collapse two minuses.
    container->Toggle();
    container->Collapse();
    Step(32);
    EXPECT_EQ(box.GetRect()->Height(), 100);
    EXPECT_EQ(events, "+--");
}

TEST_F(LayoutWidgetTest, AListFollowsTwoFingersAndTellsWhenAPageHasArrived) {
    application.Get<Device>().isHandheld = true;
    SceneObject& list = Author(R"(
name: List
components: [ UiRect: { size: [400, 200] }, Image, TrabentScrollRect: { content: Content, horizontal: true, vertical: false }, UIInViewportChecker ]
children:
  - name: Content
    components: [ UiRect: { at: Left, size: [2000, 200] } ]
    children: [ { name: Page, components: [ UiRect: { at: Left, position: [380, 0], size: [100, 200] } ] } ]
)");
    int arrivals = 0;
    list.Get<UIInViewportChecker>()->Initialize(list.Find("Content/Page")->GetRect(), *list.GetRect(),
                                                [&] { ++arrivals; });
    Input& input = application.Get<Input>();
    input.Press(0, {800, 360});
    input.Press(1, {800, 100});
    Step(2);
    input.Move(0, {760, 360});
    Step(2);
    EXPECT_EQ(arrivals, 0);
    // The second finger rests, so the point between the two goes half as far: 200 give the
    // expected -100. That brings the page, which stuck out of the list's 400 at first, wholly
    // inside.
    input.Move(0, {560, 360});
    Step(3);
    EXPECT_NEAR(list.Find("Content")->GetRect()->AnchoredPosition().x, -100, 1);
    EXPECT_EQ(arrivals, 1);
}

}  // namespace
}  // namespace Velmora
