/*
 * Builds groups from text or code, lets them place their children and compares where these end up;
 * the last test counts placings to see how far one change spreads. LayoutNow is enough where just
 * the places matter, while Step lets a whole frame pass. Expected places count from the upper left
 * corner of the group, although y grows upwards in the rectangles themselves.
 */
#include "engine/ui/layout_groups.h"

#include "engine/ui/label.h"
#include "engine/ui/tests/ui_test.h"

namespace Velmora {
namespace {

// Left, top, width and height of each child, from the upper left corner of the group.
std::vector<Vector4> Places(const SceneObject& group) {
    std::vector<Vector4> places;
    for (const Ref<SceneObject>& child : group.Children()) {
        const Rect parent = group.GetRect()->LocalRect(), own = child->GetRect()->LocalRect();
        // The local position is that of the child's pivot, and own.position leads from there to
        // its lower left corner.
        const Vector2 corner = Vector2(child->GetTransform().LocalPosition()) + own.position;
        // Turns y around: in a group whose upper edge is at 50, a child 20 high with its lower
        // edge at 26 begins 50 - 26 - 20 = 4 below the top.
        places.push_back(
            {corner.x - parent.position.x, parent.Max().y - corner.y - own.size.y, own.size.x, own.size.y});
    }
    return places;
}

TEST_F(UiTest, GroupsPutChildrenInOrder) {
    const std::string elements =
        ", children: [ { name: A, components: [ UiRect: { size: [30, 20] } ] },"
        "              { name: B, components: [ UiRect, LayoutElement: { size: [50, 40], minSize: [10, 5] } "
        "] },"
        "              { name: C, components: [ UiRect: { size: [10, 10] }, LayoutElement: { flexible: [2, "
        "0] } ] } ] }";
    // In the first case the padding takes 1 at the left, 3 at the right and 4 at the top. A begins
    // at 1, B at 1 + 30 + 5 = 36 and C at 36 + 50 + 5 = 91. C is the flexible one and gets the
    // rest, 200 - 3 - 91 = 106.
    const struct {
        const char* size;
        const char* group;
        // In the column the children and gaps are 20 + 5 + 40 + 5 + 10 = 80 high, so at the lower
        // end of 100 they begin at 20. The centred grid is 60 + 10 + 60 = 130 wide, which leaves
        // 35 on either side of it in 200.
        std::vector<Vector4> places;
    } cases[] = {
        {"[200, 100]",
         "RowLayout: { spacing: 5, padding: [1, 2, 3, 4] }",
         {{1, 4, 30, 20}, {36, 4, 50, 40}, {91, 4, 106, 10}}},
        {"[200, 100]",
         "RowLayout: { fillsHeight: true }",
         {{0, 0, 30, 100}, {30, 0, 50, 100}, {80, 0, 120, 100}}},
        {"[70, 100]",
         "RowLayout: { alignment: MiddleLeft }",  // only B can shrink
         {{0, 40, 30, 20}, {30, 30, 30, 40}, {60, 45, 10, 10}}},
        {"[200, 100]",
         "ColumnLayout: { alignment: LowerRight, spacing: 5 }",
         {{170, 20, 30, 20}, {150, 45, 50, 40}, {0, 90, 200, 10}}},
        {"[200, 100]",
         "GridLayout: { cellSize: [60, 30], columns: 2, spacing: [10, 5], alignment: UpperCenter }",
         {{35, 0, 60, 30}, {105, 0, 60, 30}, {35, 35, 60, 30}}},
        {"[129, 100]",
         "GridLayout: { cellSize: [60, 30], spacing: [10, 5] }",  // one too few for two columns
         {{0, 0, 60, 30}, {0, 35, 60, 30}, {0, 70, 60, 30}}},
    };
    for (const auto& [size, group, places] : cases) {
        SCOPED_TRACE(group);
        SceneObject& object = Author("{ name: Group, components: [ UiRect: { size: " + std::string(size) +
                                     " }, " + group + " ]" + elements);
        LayoutNow();
        EXPECT_EQ(Places(object), places);
    }
}

TEST_F(UiTest, HeightsFollowFromWidths) {
    SceneObject& bubble = Author(R"({ name: Bubble, components: [ UiRect: { size: [200, 10] },
        ColumnLayout: { padding: 10, fillsWidth: true }, SizeFitter: { height: true } ],
        children: [ { name: Text, components: [ Label: { text: short } ] } ] })");
    Label& label = *bubble.GetBelow<Label>();
    LayoutNow();
    // The padding of 10 on both sides leaves 180 of the 200 to the label, and adds 20 to its
    // height.
    EXPECT_FLOAT_EQ(bubble.GetRect()->Height(), label.HeightFor(180) + 20);
    label.SetText("A text that needs more than one line in a bubble as narrow as this one");
    LayoutNow();
    EXPECT_GT(bubble.GetRect()->Height(), 80);
    EXPECT_FLOAT_EQ(bubble.GetRect()->Height(), label.HeightFor(180) + 20);
}

TEST_F(UiTest, ChildrenThatComeAndGoMoveTheOthers) {
    SceneObject& row = AddRect(root, {500, 100}).Object();
    row.Add<RowLayout>();
    SceneObject& first = AddRect(row).Object();
    SceneObject& second = AddRect(row).Object();
    // Tells where the last child begins. That is second, until SetFirstSibling puts first behind
    // it.
    const auto left = [&] {
        Step();
        return Places(row).back().x;
    };
    EXPECT_EQ(left(), 100);
    first.SetActive(false);
    EXPECT_EQ(left(), 0);
    first.SetActive(true);
    first.GetRect()->SetWidth(150);
    EXPECT_EQ(left(), 150);
    first.Add<LayoutElement>().SetIgnoresLayout(true);
    EXPECT_EQ(left(), 0);
    first.Get<LayoutElement>()->SetIgnoresLayout(false);
    second.SetFirstSibling();
    EXPECT_EQ(left(), 100);
    second.Destroy();
    EXPECT_EQ(left(), 0);
    // A group that is switched off leaves its children where they are.
    row.Get<RowLayout>()->SetEnabled(false);
    AddRect(row).SetAnchoredPosition({7, 0});
    // The new child sits 7 right of the middle of the row, which is at 250, and half of its own
    // width of 100 lies left of that.
    EXPECT_EQ(left(), 250 + 7 - 50);
}

TEST_F(UiTest, OneChangeLaysOutOnlyWhatDependsOnIt) {
    SceneObject& column = AddRect(root, {600, 700}).Object();
    column.Add<ColumnLayout>();
    std::vector<Ref<Label>> labels;
    for (int i = 0; i < 20; ++i) {
        SceneObject& row = AddRect(column, {600, 30}).Object();
        row.Add<RowLayout>();
        labels.push_back(&AddRect(row).Object().Add<Label>());
    }
    Layouts& layouts = application.Get<Layouts>();
    const auto placings = [&] {
        const auto before = layouts.CountOfPlacings();
        Step();
        return layouts.CountOfPlacings() - before;
    };
    // Twenty rows and the column are 21 groups, and each is placed once in both directions, which
    // makes 42.
    EXPECT_GE(placings(), 42);
    EXPECT_EQ(placings(), 0);
    labels[7]->SetText("New");
    EXPECT_EQ(placings(), 4);  // its row and the column, in both directions
    labels[7]->SetColor(White);
    EXPECT_EQ(placings(), 0);
}

}  // namespace
}  // namespace Velmora
