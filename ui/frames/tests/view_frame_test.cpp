/*
 * Tests the shared interface templates as they are authored. The first test drives each frame in
 * and out, interrupts its motions and checks its final pose, callbacks and touches; the second
 * wakes the templates of several folders and looks for texts in the error colour.
 */
#include "ui/frames/view_frame.h"

#include "ui/testing/widget_test.h"

namespace Velmora {
namespace {

using FrameTest = WidgetTest;

TEST_F(FrameTest, EveryFrameEndsWhereItWasAuthoredAndCallsBackOnce) {
    for (const std::string name : {"Board", "Note", "Stage", "Tray", "SmallTray", "Tag", "Speech", "Toast"}) {
        SCOPED_TRACE(name);
        // Taken from the template itself, before any frame has moved its panel, as the place to
        // which it must return.
        const Vector2 place = GetAssets()
                                  .Get<Template>("Interface/" + name)
                                  ->Root()
                                  .Find("Panel")
                                  ->GetRect()
                                  ->AnchoredPosition();
        SceneObject& object = Author("{ template: Interface/" + name +
                                     ", components: [ ViewFrame: { playsOnEnable: false } ] }");
        ViewFrame& frame = *object.Get<ViewFrame>();
        const auto panel = object.Find("Panel")->Get<CanvasGroup>();
        // With playsOnEnable off, the frame takes the pose of one that has left, so nothing shows
        // before the first PlayIn.
        EXPECT_EQ(panel->Opacity(), 0);

        // Each motion is cut short by the next, and the game's clock stands still.
        game.GetApplication().GetClock().SetScale(0);
        std::string calls;
        frame.PlayIn([&] { calls += "in "; });
        game.Step(4);
        frame.PlayOut([&] { calls += "out "; });
        EXPECT_FALSE(panel->interactable);
        game.Step(4);
        frame.PlayIn([&] { calls += "back"; });
        game.Step(60);
        // A motion that is cut short calls back at that moment, so the three callbacks come in the
        // order of the calls, each once.
        EXPECT_EQ(calls, "in out back");
        EXPECT_EQ(panel->Opacity(), 1);
        EXPECT_TRUE(panel->interactable);
        EXPECT_LT(glm::distance(panel->Object().GetRect()->AnchoredPosition(), place), 0.01f);
        // Accents start at a draw scale of 0 and a popping panel below 1, so this finds pieces
        // whose growth was left unfinished.
        for (const auto& rect : object.GetAllBelow<UiRect>()) EXPECT_EQ(rect->DrawScale(), 1) << rect->Name();

        frame.PlayOut();
        game.Step(12);
        // The object is still active after leaving, but a touch must pass through it.
        const UiHit hit = game.GetApplication().Get<PointerEvents>().TopHitAt({640, 20});
        EXPECT_FALSE(hit.object && hit.object->GetAbove<ViewFrame>().TryGet() == &frame);
        frame.PlayIn();
        game.Step(2);
        // The callback destroys the frame that is calling it, which the end of a motion has to
        // survive.
        frame.PlayOut([&] { object.Destroy(); });
        game.Step(12);
    }
}

TEST_F(FrameTest, AllSharedTemplatesWakeWithoutComplaint) {
    for (const char* folder :
         {"Interface/", "BuildMenuCardVisual/", "PropertyVisual/", "NeedIcon/", "CardPack/", "TokenVisual/",
          "NarrativeLogoVisual/", "CityPoster/", "PeepThoughtCharacters/"}) {
        const std::vector<std::string> keys = GetAssets().Keys<Template>(folder);
        // An empty folder would otherwise pass, as the loop below would have nothing to check.
        EXPECT_FALSE(keys.empty()) << folder;
        for (const std::string& key : keys) {
            SceneObject& object = Author("template: " + key);
            game.Step();
            for (const auto& text : object.GetAllBelow<LocalizedText>())
                EXPECT_NE(text->GetColor(), LocalizedText::ERROR_COLOR) << text->Object().Path();
            object.Destroy();
        }
    }
}

}  // namespace
}  // namespace Velmora
