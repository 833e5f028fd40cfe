/*
 * Measures labels without looking at pixels: widths, heights, text areas and cursor places are
 * mostly compared with those of other labels that hold a known text. That way few expectations
 * depend on the numbers of a font. The other tests cover tags, links, partly shown text, and own
 * values against those of a style.
 */
#include "engine/ui/label.h"

#include "engine/testing/expect_log.h"
#include "engine/ui/tests/ui_test.h"

namespace Velmora {
namespace {

struct LabelTest : UiTest {
    Label& Make(std::string_view text, const Vector2& size = {300, 100}) {
        Label& label = AddRect(root, size).Object().Add<Label>();
        label.SetText(text);
        return label;
    }
};

TEST_F(LabelTest, HeightsAreKnownAtOnce) {
    Label& label = Make("One line");
    const float line = label.HeightFor(1000);
    // A label starts with the font size 22, and a line is about 1.21 times as high, which makes
    // 26.6.
    EXPECT_NEAR(line, 22 * 1.21f, 0.5f);
    label.SetText("Some words that need\ntwo lines at least");
    EXPECT_FLOAT_EQ(label.HeightFor(1000), 2 * line);
    // The preferred width is just enough, so the text keeps the two lines that its own line break
    // gives it.
    EXPECT_FLOAT_EQ(label.HeightFor(label.PreferredSize().x), 2 * line);
    EXPECT_FLOAT_EQ(label.HeightFor(150), 4 * line);
    label.SetText("Donaudampfschifffahrtsgesellschaft");  // broken within, and never stuck
    EXPECT_GE(label.HeightFor(100), 3 * line);
    // Even without any width each line must take something, or this would not end. The word has 34
    // letters, so a break after nearly every one gives more than 30 lines.
    EXPECT_GT(label.HeightFor(0), 30 * line);
    label.SetText("");
    EXPECT_FLOAT_EQ(label.HeightFor(100), line);
}

TEST_F(LabelTest, TagsChangeWhatTheyEnclose) {
    const struct {
        const char* text;
        const char* shown;
        // The numbers fit one format at the start and a further one wherever text or a sprite
        // follows a change: gold! has the start, gold and the mark, which makes 3. A closing tag
        // at the very end adds none.
        int formats;
    } cases[] = {
        {"<size=80%><color=#FF0000><s>120</s></color></size> <color=#00FF00>90</color>", "120 90", 4},
        {"<#FF8800>gold</color>!", "gold!", 3},
        {"<material=\"Number\">5</material>", "5", 2},
        {"a < b <unknown> c", "a < b <unknown> c", 1},
        {"<link=\"shop\">here</link><sprite=\"Plus\">", "here", 3},
        {"</color>x</nothing>", "x</nothing>", 1},
    };
    for (const auto& [text, shown, formats] : cases) {
        const RichText rich(text, true);
        EXPECT_EQ(rich.Plain(1000), shown);
        EXPECT_EQ(rich.formats.size(), static_cast<std::size_t>(formats)) << text;
        EXPECT_EQ(RichText(text, false).Plain(1000), text);
    }
    Label &plain = Make("Wide words"), &tagged = Make("<size=200%>Wide words</size>");
    EXPECT_FLOAT_EQ(tagged.PreferredSize().x, 2 * plain.PreferredSize().x);
    const float whole = Make("one two").HeightFor(50);
    EXPECT_LT(Make("<nobr>o t</nobr>").HeightFor(30), whole);
}

TEST_F(LabelTest, ShrinksUntilItFits) {
    Label& label = Make("A text that is much too long for its small rectangle", {200, 40});
    EXPECT_EQ(label.ShownFontSize(), 22);
    label.SetMinFontSize(10);
    EXPECT_LT(label.ShownFontSize(), 22);
    EXPECT_GE(label.ShownFontSize(), 10);
    label.GetRect().SetSize({1000, 100});
    EXPECT_EQ(label.ShownFontSize(), 22);
}

TEST_F(LabelTest, WordsStayApart) {
    Label &words = Make("i V"), &first = Make("i"), &gap = Make("i i"), &second = Make("V");
    for (Label* label : {&words, &first, &gap, &second}) label->SetStyle("Strong");
    // A blank has no width to ask for by itself, so it is what \"i i\" has beyond two single
    // letters.
    const float blank = gap.PreferredSize().x - 2 * first.PreferredSize().x;
    EXPECT_NEAR(words.PreferredSize().x, first.PreferredSize().x + blank + second.PreferredSize().x, 0.1f);
    second.SetText("j");  // which begins left of its place
    words.SetText("i j");
    EXPECT_GT(words.PreferredSize().x, first.PreferredSize().x + blank + second.PreferredSize().x + 1);
}

TEST_F(LabelTest, OnlyLongPartsLeaveTheirHyphen) {
    // Makes the label one unit wider than start, so that its first line has room for just that,
    // and returns how far the text area differs from it. Near 0 means that the break fell after
    // the hyphen; clearly below 0 means that it fell earlier.
    const auto firstLine = [&](const char* text, const char* start) {
        Label& label = Make(text);
        label.SetAlignment(Alignment::MiddleLeft);
        label.GetRect().SetSize({Make(start).PreferredSize().x + 1, 100});
        return label.TextArea().size.x - Make(start).PreferredSize().x;
    };
    EXPECT_NEAR(firstLine("Their fish-market", "Their fish-"), 0, 1);
    EXPECT_LT(firstLine("Et donne-lui", "Et donne-"), -2);
}

TEST_F(LabelTest, CentredLinesAreEvenlyLong) {
    const char* text = "Will the very last word be left alone";
    Label &centred = Make(text), &left = Make(text);
    left.SetAlignment(Alignment::MiddleLeft);
    // Five less than one line needs, so both labels must break. The left one fills its first line,
    // while the centred one breaks near the middle, which makes its widest line little more than
    // half as long.
    const Vector2 size{centred.PreferredSize().x - 5, 100};
    centred.GetRect().SetSize(size);
    left.GetRect().SetSize(size);
    EXPECT_GT(left.TextArea().size.x, 0.7f * size.x);
    EXPECT_LT(centred.TextArea().size.x, 0.6f * size.x);
    // Evening out the lines must not cost a further one.
    EXPECT_FLOAT_EQ(centred.TextArea().size.y, left.TextArea().size.y);
    // A word that is longer than the others stays whole.
    centred.SetText("Oh Donaudampfschifffahrtsgesellschaft");
    centred.GetRect().SetSize({centred.PreferredSize().x - 5, 100});
    const Rect area = centred.TextArea();
    centred.SetText("Donaudampfschifffahrtsgesellschaft");
    EXPECT_FLOAT_EQ(area.size.x, centred.TextArea().size.x);
}

TEST_F(LabelTest, TheLastWordHasCompany) {
    // Returns the length of the last line: the label is 5 too narrow for a single line, and the
    // cursor behind the last letter is measured from the one before the first. This needs the left
    // alignment, with which all lines begin at the same x.
    const auto lastLine = [&](const char* text) {
        Label& label = Make(text);
        label.SetAlignment(Alignment::MiddleLeft);
        label.GetRect().SetSize({label.PreferredSize().x - 5, 100});
        return label.CursorAt(label.LetterCount()).position.x - label.CursorAt(0).position.x;
    };
    EXPECT_NEAR(lastLine("Will the very last word"), Make("last word").PreferredSize().x, 1);
    // Nothing can be pulled down here without a further line, or a break within a word.
    EXPECT_NEAR(lastLine("Donaudampfschifffahrt word"), Make("word").PreferredSize().x, 1);
}

TEST_F(LabelTest, ShowsTheFirstLettersInTheirPlaces) {
    Label& label = Make("Hello there");
    EXPECT_EQ(label.LetterCount(), 11);
    const auto firstCorner = [&] { return root.Get<Canvas>()->Batches()[0]->Vertices()[0].position; };
    const Vector3 before = firstCorner();
    label.SetVisibleLetters(5);
    EXPECT_EQ(label.ShownText(), "Hello");
    // Four corners for each letter, so nothing but the five of Hello is drawn.
    EXPECT_EQ(root.Get<Canvas>()->Batches()[0]->Vertices().size(), 5u * 4);
    // The hidden letters keep their room, else centred text would shift with each letter that
    // appears.
    EXPECT_EQ(firstCorner(), before);
}

TEST_F(LabelTest, LinksLieUnderFingers) {
    Label& label = Make("See the <link=\"news\">news</link>", {0, 0});
    label.GetRect().SetSize(label.PreferredSize());
    // The label is as wide as its text and centred at 640, so this is its right edge, where the
    // link ends. The left end belongs to the words before it.
    const float right = 640 + label.GetRect().Width() / 2;
    EXPECT_EQ(label.LinkAt({right - 5, 360}, nullptr), "news");
    EXPECT_EQ(label.LinkAt({right + 5, 360}, nullptr), std::nullopt);
    EXPECT_EQ(label.LinkAt({640 - label.GetRect().Width() / 2 + 5, 360}, nullptr), std::nullopt);
}

TEST_F(LabelTest, OwnValuesWinOverTheStyle) {
    ExpectLog("No-such-font");
    ExpectLog("No such style");
    Label& label = *Author("{ name: A, components: [ Label: { size: 30, style: Title } ] }").Get<Label>();
    EXPECT_EQ(label.FontSize(), 30);
    EXPECT_EQ(label.Style()->font, "Fredoka-SemiBold");
    label.SetStyle("Button");
    EXPECT_EQ(label.GetColor(), White);
    EXPECT_EQ(Instantiate(label, &root).FontSize(), 30);

    // A font that is not found still measures text, so callers get something to draw with besides
    // the error.
    EXPECT_GT(application.Get<LabelStyles>().FindFont("No-such-font")->Width("abc"), 1);
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("No-such-font"), std::string::npos);
    errors.clear();
    label.SetStyle("No such style");
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("No such style"), std::string::npos);
    errors.clear();
}

}  // namespace
}  // namespace Velmora
