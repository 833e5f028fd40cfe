/*
 * Takes a book of three pages through the Help template: leafing to the end, closing, and opening
 * again. The steps build on each other, so their order matters.
 */
#include "ui/help/help_popups.h"
#include "ui/testing/widget_test.h"

namespace Velmora {
namespace {

using HelpTest = WidgetTest;

TEST_F(HelpTest, ArrowsLeafThroughABookThatReopensAtItsStart) {
    SceneObject& help = Author("template: Interface/Help");
    const auto pages = help.Get<PageContainer>();
    const auto book = std::make_shared<PageContentBook>();
    for (const char* key : {"GENERIC_FREE", "INTERFACE_NEW", "INTERFACE_HELP"})
        book->pages.push_back({{key}, {Sprite()}});
    pages->Initialize(book);
    const auto scroll = help.GetBelow<ScrollView>();
    // Draws the dots as text, with an 'O' for the current page: ".O." is the second of three.
    const auto dots = [&] {
        std::string row;
        for (const auto& dot : help.GetAllBelow<PageDot>()) row += dot->dotImage->IsEnabled() ? 'O' : '.';
        return row;
    };
    EXPECT_FALSE(help.Find("Panel/Body/Previous")->Get<Button>()->Interactable());

    game.Play("- tap: Help/Panel/Body/Next\n- wait for: { text: NEW, in: Help/Panel/Body }");
    // The second page lies at 0.5, so a smaller value shows that the view is still on its way
    // there.
    EXPECT_LT(scroll->HorizontalPosition(), 0.45f);
    game.Wait(1);
    EXPECT_NEAR(scroll->HorizontalPosition(), 0.5f, 1e-4);
    EXPECT_EQ(dots(), ".O.");
    game.Play("- tap: Help/Panel/Body/Next");
    EXPECT_FALSE(help.Find("Panel/Body/Next")->Get<Button>()->Interactable());

    int closings = 0;
    pages->onPanelClosed.Add([&] { ++closings; });
    game.Play("- tap: Help/Panel/Close");
    EXPECT_EQ(closings, 1);
    EXPECT_FALSE(help.IsActive());
    // Activation alone must bring back the first page, through OnEnabled(); the book is not set
    // again.
    help.SetActive(true);
    game.Wait(0.5);
    EXPECT_EQ(dots(), "O..");
    EXPECT_NEAR(scroll->HorizontalPosition(), 0, 1e-4);
}

}  // namespace
}  // namespace Velmora
