/*
 * Runs CompileTexts on small YAML sources held in strings and looks at what it returns: files,
 * problems and gaps. Compile builds a Book from a table, by default the one with a single lamp,
 * and passes it on with the texts; Say takes one text back out of the JSON. Problems and gaps are
 * kept apart, so a case that expects one problem may still leave gaps.
 */
#include "content/compiler/texts.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

using namespace Velmora::Authoring;

namespace {

// The row asks for LAMP_RED_NAME and LAMP_RED_HINT, so English has to have both, or CompileTexts
// tells a problem.
const std::string lamps =
    "kind lamp: {id: Lamp_$rest, Row: {name: $KEY_NAME, hint: $KEY_HINT}}\n"
    "lamp Lamp_Red:\n";

// Letters up to U+00FF stand in for the fonts: "é" and the hard space U+00A0 pass, "☂" doesn't. A
// slip in the table fails here at once and isn't mistaken for a problem of the texts.
CompiledTexts Compile(const Sources& texts, const std::string& tables = lamps) {
    Problems problems;
    const Book book = ReadBook({{"tables.yaml", tables}}, problems);
    EXPECT_TRUE(problems.empty());
    return CompileTexts(texts, book, [](char32_t letter) { return letter <= 0xFF; });
}

// An absent key gives "nothing", which differs from a text that is there but empty. An unknown
// file name throws.
std::string Say(const CompiledTexts& texts, const std::string& file, const std::string& key) {
    const nlohmann::json language = nlohmann::json::parse(texts.files.at(file));
    for (const auto& pair : language["kvps"]) {
        if (pair["k"] == key) return pair["v"];
    }
    return "nothing";
}

TEST(CompileTexts, FillsWhatALanguageLacksWithEnglish) {
    const CompiledTexts texts =
        Compile({{"texts/English/lamps.yaml", "Lamp_Red: {name: Red lamp, hint: \"Wait {0} s\"}\nOFF: Off\n"},
                 {"texts/English/minimal.yaml", "STOP: Stop\n"},
                 {"texts/German/all.yaml", "Lamp_Red: {hint: \"{0} s warten\"}\nSTOP: Halt\n"}});
    for (const Problem& problem : texts.problems) ADD_FAILURE() << problem.ToString();
    EXPECT_EQ(Say(texts, "Full/English", "LAMP_RED_HINT"), "Wait {0} s");
    EXPECT_EQ(Say(texts, "Full/German", "LAMP_RED_HINT"), "{0} s warten");
    EXPECT_EQ(Say(texts, "Full/German", "LAMP_RED_NAME"), "Red lamp");
    // The German STOP stands in all.yaml and still lands in the minimal file, because the English
    // text decides what is minimal.
    EXPECT_EQ(Say(texts, "Minimal/German", "STOP"), "Halt");
    EXPECT_EQ(Say(texts, "Minimal/English", "OFF"), "nothing");
    // Six languages with a full and a minimal file each; those without a source are written too.
    EXPECT_EQ(texts.files.size(), 12u);
}

TEST(CompileTexts, TellsWhatIsMissingOrWrong) {
    const std::string lamp = "Lamp_Red: {name: Red, hint: \"Wait {0} s\"}\n";
    struct Case {
        std::string english, other, problem;
    };
    // Each case must give exactly one problem, so the rest of it has to be right; that is why
    // cases build on lamp, which has both texts. An item that isn't closed runs to the end of the
    // text, so "{0 s" differs from "{0}".
    const std::vector<Case> cases = {
        {"Lamp_Red: Red lamp\n", "", "There is no text LAMP_RED_HINT"},
        {lamp + "Lamp_Blue: Blue\n", "", "There is no thing \"Lamp_Blue\""},
        {lamp + "LAMP_RED_NAME: Red\n", "", "There is a text LAMP_RED_NAME already"},
        {lamp, "Lamp_Red: {hint: Attendre}\n", "LAMP_RED_HINT has other {items}"},
        {lamp, "Lamp_Red: {hint: \"Attendre {0 s\"}\n", "LAMP_RED_HINT has other {items}"},
        {lamp + "PAY: Pay <sprite=Coin>\n", "PAY: Payer <sprite=Sou>\n", "PAY has other <tags>"},
        {lamp + "OLD: <s>Old</s>\n", "OLD: <s>Vieux\n", "OLD has other <tags>"},
        {lamp, "Lamp_Red: Rouge ☂\n", "The fonts lack the character U+2602 of LAMP_RED_NAME"},
    };
    for (const Case& each : cases) {
        const CompiledTexts texts =
            Compile({{"texts/English/a.yaml", each.english}, {"texts/French/a.yaml", each.other}});
        ASSERT_EQ(texts.problems.size(), 1u) << each.problem;
        EXPECT_THAT(texts.problems[0].text, testing::HasSubstr(each.problem));
    }
    EXPECT_THAT(Compile({{"texts/English/a.yaml", lamp}, {"texts/Elvish/a.yaml", ""}}).problems,
                testing::SizeIs(1));
}

TEST(CompileTexts, RefusesAGoalThatNamesAnotherNumber) {
    struct Case {
        std::string goal, text;
        bool isRight = true;
    };
    // "50@0" is read as 50 and 0, and 50 000 000 as one number, so neither names 50000. An amount
    // of 1 may go unsaid. Of "House 2, Food 10" only the 2 is required: the 10 may be left out,
    // but a 20 is refused.
    const std::vector<Case> cases = {
        {"Spend Coins 50000", "Spend 50,000 coins"},
        {"Spend Coins 50000", "Gib 50.000 Münzen aus"},
        {"Spend Coins 50000", "Dépense 50\u00A0000 pièces"},
        {"Spend Coins 50000", "Spend 50@0 coins", false},
        {"Spend Coins 50000", "Gib 5.000 Münzen aus", false},
        {"Spend Coins 50000", "Dépense 50\u00A0000\u00A0000 pièces", false},
        {"Spend Coins 50000", "Spend coins", false},
        {"Upgrade House 1", "Upgrade a house"},
        {"Upgrade House 1", "Upgrade 2 houses", false},
        {"Collect Property 1 x3", "Collect rent 3 times"},
        {"Collect Property 1 x3", "Collect rent", false},
        {"SupplyNeeds House 2, Food 10", "Supply 2 houses with food"},
        {"SupplyNeeds House 2, Food 10", "Supply 2 houses with 10 food each"},
        {"SupplyNeeds House 2, Food 10", "Supply 2 houses with 20 food each", false},
    };
    const std::string kind =
        "kind task: {id: Task_$rest, MissionObjectiveInfos: {when: $goal, description: $KEY_GOAL}}\n";
    // Both languages get the same text on the second line of their file, so a refusal comes twice,
    // English first.
    const std::string refusal = "/a.yaml:2: TASK_ONE_GOAL has other numbers than its goal in tables.yaml:2\n";
    for (const Case& each : cases) {
        const std::string text = "Task_One:\n  goal: " + each.text;
        std::string refusals;
        for (const Problem& problem : Compile({{"texts/English/a.yaml", text}, {"texts/French/a.yaml", text}},
                                              kind + "task Task_One: {goal: \"" + each.goal + "\"}")
                                          .problems)
            refusals += problem.ToString() + "\n";
        EXPECT_EQ(refusals, each.isRight ? "" : "texts/English" + refusal + "texts/French" + refusal)
            << each.text;
    }
}

TEST(CompileTexts, TellsGapsInATranslationApartFromProblems) {
    const CompiledTexts texts = Compile(
        {{"texts/English/a.yaml",
          "Lamp_Red: {name: Red, desc: It shines., hint: Wait}\nPRICE: \"<sprite={1}> × {0}\"\nON: On\n"},
         {"texts/French/a.yaml", "Lamp_Red: Rouge\nLamp_Blue: Bleue\nON: Marche\n"}});
    EXPECT_TRUE(texts.problems.empty());
    std::vector<std::string> gaps;
    // The languages without a source lack all the words of English, and their gaps would drown the
    // ones looked at here.
    for (const Problem& gap : texts.gaps) {
        if (gap.text.starts_with("French") || gap.text.starts_with("English")) gaps.push_back(gap.text);
    }
    // PRICE is no gap, since it has no letters outside its markup. "Lamp_Blue: Bleue" makes an
    // empty LAMP_BLUE_DESC as well, which isn't told.
    EXPECT_THAT(gaps,
                testing::UnorderedElementsAre("French has no LAMP_RED_DESC", "French has no LAMP_RED_HINT",
                                              "English has no LAMP_BLUE_NAME"));
}

TEST(CompileTexts, KeepsPunctuationOnTheLineOfItsWord) {
    const CompiledTexts texts =
        Compile({{"texts/English/a.yaml", "ASK: \"Really, <sprite=Coin> {0}?\"\n"},
                 {"texts/French/a.yaml", "ASK: Tu dis « 5 % », <sprite=Coin> {0} ?\n"}});
    // The space before the picture stays plain, so the line can still break there.
    EXPECT_EQ(Say(texts, "Full/French", "ASK"),
              "Tu dis «\u00A05\u00A0%\u00A0», <sprite=Coin>\u00A0{0}\u00A0?");
}

}  // namespace
