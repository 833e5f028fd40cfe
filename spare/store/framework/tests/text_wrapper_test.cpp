/*
 * Checks that texts in a group settle on one font size and that a localized text follows a change
 * of language. The tests read both the wrapper and the label below it, because the two may differ:
 * markup shows up only in the label.
 */
#include "spare/store/framework/ui/text_wrapper.h"
#include "engine/register_components.h"
#include "spare/store/framework/testing/framework_test.h"
#include "spare/store/framework/text/localization.h"

namespace Velmora {
namespace {

class FrameworkScreen : public FrameworkTest {
protected:
    FrameworkScreen() { AddEngineAssets(game->application.Get<Assets>(), "content"); }

    TextWrapper& Text(std::string_view text) {
        SceneObject& object = game->application.GetWorld().Create("Text");
        object.Add<UiRect>().SetSize({200, 60});
        Label& label = object.Add<Label>();
        label.SetText(text);
        label.SetMinFontSize(5);
        return object.Add<TextWrapper>();
    }
};

TEST_F(FrameworkScreen, TextsShareTheSmallestSizeAndFollowTheLanguage) {
    TextWrapper &brief = Text("Hi"),
                &wordy = Text("A very long line that has to shrink a great deal to fit in");
    UnifyTextSize& group = game->Add<UnifyTextSize>();
    group.AddText(brief);
    group.AddText(wordy);
    game->Step(2);
    EXPECT_LT(brief.FontSize(), 30);
    EXPECT_NEAR(brief.FontSize(), wordy.FontSize(), 1);
    wordy.SetText("Ho");
    // The group held the short text down to the size the long one needed; with both short, a new
    // fit lets them grow past 30.
    group.RecalculateBestFit();
    game->Step(2);
    EXPECT_GT(brief.FontSize(), 30);

    Ship("L10N_en", R"({"hi": "Hello"})");
    Ship("L10N_fr", R"({"hi": "Salut"})");
    // Inactive while the component is added, so that the id is set before it wakes up and looks
    // for its text.
    brief.Object().SetActive(false);
    brief.Object().Add<FrameworkLocalizedText>().localizedStringId = "hi";
    brief.Object().SetActive(true);
    EXPECT_EQ(brief.Text(), "Hello");
    brief.StrikeThrough();
    brief.SetOutlineColor(White);
    Localization::Instance().ChangeLanguageAskedByPlayer(Localization::Language::French);
    game->Step(2);
    EXPECT_EQ(brief.Text(), "Salut");
    EXPECT_EQ(brief.Object().Get<Label>()->Text(), "<s>Salut");
    // The outline was set on the other text and must not spread to this one through its style.
    EXPECT_NE(wordy.Object().Get<Label>()->Style()->letters.outlineColor, White);

    ExpectLog("Could not find text component on Empty");
    game->Add<TextWrapper>("Empty").SetText("lost");
}

}  // namespace
}  // namespace Velmora
