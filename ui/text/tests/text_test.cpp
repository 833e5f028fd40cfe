/*
 * Tests localized labels, subtitles, time texts, discount prices and warped letters. Tests that
 * need objects build on WidgetTest and author them as text in a running game; the others call the
 * functions directly, without a game. Most of the expected values can be worked out by hand from
 * the inputs beside them.
 */
#include "ui/testing/widget_test.h"
#include "ui/text/buff_ui_settings.h"
#include "ui/text/subtitle.h"
#include "ui/text/text_warper.h"
#include "ui/text/time_formatter.h"

namespace Velmora {
namespace {

using TextTest = WidgetTest;

TEST_F(TextTest, WhatCannotBeLocalizedIsLoudUntilItCan) {
    const auto make = [&](const std::string& values) {
        // The authored Teal shows whether a label finds its way back from the error colour.
        return Author("{ name: Text, components: [ LocalizedText: { color: Teal, " + values + " } ] }")
            .Get<LocalizedText>();
    };
    EXPECT_EQ(make("key: GENERIC_FREE")->Text(), "Free");
    EXPECT_EQ(make("text: Plain")->GetColor(), Palette::Teal);

    // The text of this key needs items, so creation alone can only show the key, in the error
    // colour.
    const auto text = make("key: GENERIC_FRACTION");
    EXPECT_EQ(text->Text(), "GENERIC_FRACTION");
    EXPECT_EQ(text->GetColor(), LocalizedText::ERROR_COLOR);
    text->Localize({"1500", "2000"});
    EXPECT_EQ(text->Text(), "1,500/2,000");
    EXPECT_EQ(text->GetColor(), Palette::Teal);

    text->SetColor(Palette::Stop);  // a view's own colouring outlasts the next text
    text->LocalizeKey("NO_SUCH_KEY");
    EXPECT_EQ(text->GetColor(), LocalizedText::ERROR_COLOR);
    text->key = "GENERIC_NUMBER";
    // Unlike the 1500 above, this number gets no separator. The colour that returns is Stop, the
    // last one set, and not the authored Teal.
    text->LocalizeWithNoNumberFormatting({"2500"});
    EXPECT_EQ(text->Text(), "2500");
    EXPECT_EQ(text->GetColor(), Palette::Stop);

    SceneObject& hidden =
        Author("{ name: Late, active: false, components: [ LocalizedText: { key: GENERIC_NUMBER } ] }");
    // Localized while still inactive: activation must keep the 7 and not try the key again without
    // its item.
    hidden.Get<LocalizedText>()->Localize({"7"});
    hidden.SetActive(true);
    EXPECT_EQ(hidden.Get<LocalizedText>()->Text(), "7");

    // Only the two largest units appear. 24 hours and 30 minutes are 1 day and 0 hours, and the
    // minutes are dropped.
    EXPECT_EQ(TimeFormatter::GetTimerToTextCompact(TimeSpan(24, 30, 0)), "1d 0h");
    EXPECT_EQ(TimeFormatter::GetTimerToTextCompact(TimeSpan(0, 5, 9)), "5m 9s");
    // With minutes as the largest unit the third key is taken, and 5 and 9 become its items.
    TimeFormatter::SetTimerToText(*text, TimeSpan(0, 5, 9), {"", "", "GENERIC_FRACTION", ""});
    EXPECT_EQ(text->Text(), "5/9");
}

TEST_F(TextTest, SubtitlesAreTypedAndFadeWhateverTheClockDoes) {
    SceneObject& line = Author(R"({ name: Line, components: [ CanvasGroup, LocalizedText,
        Subtitle: { mainGroup: ., dialog: ., inBetweenLetterDelay: 0.1, endDelay: 1 } ] })");
    // Game time stands still from here on, so the subtitle can only advance by unscaled time.
    game.GetApplication().GetClock().SetScale(0);
    line.Get<Subtitle>()->SetText("GENERIC_FREE");
    // No letter was shown before, so the first is due at once; the second follows after more than
    // 0.1 seconds.
    game.Step(9);
    EXPECT_EQ(line.Get<Label>()->ShownText(), "Fr");
    // The end delay of 1 second starts with the last of the four letters, so the line is still
    // visible here.
    game.Step(60);
    EXPECT_EQ(line.Get<CanvasGroup>()->Opacity(), 1);
    game.Step(30);
    EXPECT_EQ(line.Get<CanvasGroup>()->Opacity(), 0);
}

TEST(TimeFormatter, ShortFormsLeaveOutWhatIsZero) {
    // The number limits the units, but one remains even at 0: 76 hours are 3 days and 4 hours,
    // shown as 3d. Units that are zero are skipped, so a day and 7 seconds give 1d7s, and an empty
    // span reads 1s.
    const std::tuple<TimeSpan, int, const char*> cases[] = {{TimeSpan(26, 3, 0), 2, "1d2h"},
                                                            {TimeSpan(76, 5, 0), 0, "3d"},
                                                            {TimeSpan(24, 0, 7), 2, "1d7s"},
                                                            {TimeSpan(0, 0, 59), 2, "59s"},
                                                            {TimeSpan(), 2, "1s"}};
    for (const auto& [span, units, text] : cases)
        EXPECT_EQ(TimeFormatter::FormatTimeString(span, units), text);
}

TEST(TimeFormatter, ACompactCountdownChangesWithItsTwoLargestUnits) {
    // The first pair reads 1d 2h on both sides, so the differing minutes don't matter. In the
    // second, one second less turns 1d 2h into 1d 1h.
    const std::tuple<TimeSpan, TimeSpan, bool> cases[] = {{TimeSpan(26, 3, 0), TimeSpan(26, 59, 9), true},
                                                          {TimeSpan(26, 0, 0), TimeSpan(25, 59, 59), false},
                                                          {TimeSpan(1, 0, 0), TimeSpan(0, 59, 59), false},
                                                          {TimeSpan(0, 5, 9), TimeSpan(0, 5, 8), false},
                                                          {TimeSpan(0, 0, 9), TimeSpan(0, 0, 9), true}};
    for (const auto& [a, b, isSame] : cases)
        EXPECT_EQ(TimeFormatter::IsSameCompact(a, b), isSame) << a.TotalSeconds();
}

TEST(BuffUISettings, ADiscountStrikesTheOldPriceThrough) {
    // Only the style is set, so the sizes and colours in the expected text are the defaults.
    const BuffUISettings settings{.newCostMaterial = "Price"};
    EXPECT_EQ(settings.FormattedDiscountString(500, 500), "500");
    EXPECT_EQ(settings.FormattedDiscountString(500, 400),
              "<size=100%><color=#FFFFFF><s>500</s></color></size> "
              "<size=100%><material=\"Price\"><color=#FFD3B0>400</color></material></size>");
}

TEST(TextWarper, LettersRiseAndLeanWithTheCurve) {
    // The letters lean one way at 25 and the other at 75, on either side of the lift of 20 at 50.
    const TextWarper warper;
    EXPECT_NEAR(warper.PlacementAt(50, 200).lift, 20, 0.01);
    EXPECT_NEAR(warper.PlacementAt(100, 200).lift, 0, 0.01);
    EXPECT_GT(warper.PlacementAt(25, 200).degrees, 20);
    EXPECT_LT(warper.PlacementAt(75, 200).degrees, -20);
}

}  // namespace
}  // namespace Velmora
