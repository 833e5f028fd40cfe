/*
 * Tests two helpers for checking texts. The label check gets one label at a time on a common
 * screen and must name what is wrong with it, or stay silent when it fits. The back translation
 * gets an English and a German table with the same keys and must lead from a German text to its
 * English ones.
 */
#include <gmock/gmock.h>

#include "app/sheet/back_translation.h"
#include "app/sheet/label_check.h"
#include "engine/ui/label.h"
#include "ui/testing/widget_test.h"

namespace Velmora {

namespace {

using LabelCheck = WidgetTest;

TEST_F(LabelCheck, NamesWhatDoesNotFit) {
    // The second text is a part of the expected complaint. An empty one means that the label fits.
    const std::pair<const char*, const char*> cases[] = {
        {"UiRect: { size: [200, 30] }, Label: { text: Town hall }", ""},
        {"UiRect: { size: [80, 30] }, Label: { text: Town hall, wraps: false, minSize: 12 }", ""},
        {"UiRect: { size: [80, 30] }, Label: { text: Town hall, wraps: false }", "wide in a box of 80"},
        {"UiRect: { size: [80, 30] }, Label: { text: Town hall }", "high in a box of 30"},
        {"UiRect: { size: [80, 90] }, Label: { text: Lighthouse }", "breaks within a word"},
        {"UiRect: { size: [36, 30] }, Label: { text: Town hall, wraps: false, minSize: 6 }", "has shrunk"},
        {"UiRect: { size: [200, 30], position: [630, 0] }, Label: { text: Town hall }", "leaves the screen"},
        {"UiRect: { size: [200, 30] }, Label: { text: HUD_SHOP }", "shows a key"},
    };
    SceneObject& screen = Author("{ name: Screen, components: [ UiRect: { at: Fill } ] }");
    for (const auto& [components, expected] : cases) {
        SceneObject& object = Author(std::string("{ name: Text, components: [ ") + components + " ] }");
        object.SetParent(&screen, false);
        game.Step();
        std::string found;
        for (const LabelFault& fault : CheckLabels()) {
            if (&fault.label->Object() == &object) found = fault.what;
        }
        // An empty text is contained in every other, so for a label that fits this check proves
        // nothing. The next one demands that there is no complaint.
        EXPECT_THAT(found, testing::HasSubstr(expected)) << components;
        EXPECT_EQ(found.empty(), !*expected) << components << ": " << found;
        object.SetActive(false);
    }
}

TEST(BackTranslation, FindsTheEnglishOfWholeAndFilledInTexts) {
    // F is nothing but a placeholder and could match any text, yet the other entries must still be
    // found.
    BackTranslation german({{"A", "Claim"},
                            {"B", "Collect"},
                            {"C", "Buy {0} for {1}?"},
                            {"D", "Gems"},
                            {"E", "OK"},
                            {"F", "{0}"}},
                           {{"A", "Abholen"},
                            {"B", "Abholen"},
                            {"C", "Für {1} {0} kaufen?"},
                            {"D", "Juwelen"},
                            {"E", "OK"},
                            {"F", "{0}"}});
    EXPECT_THAT(german.Of("Abholen"), testing::IsSupersetOf({"Claim", "Collect"}));
    // The German pattern has its placeholders the other way round: 3.000 fills {1} and Juwelen
    // fills {0}. Juwelen is then translated by entry D, and the number gets its English comma.
    EXPECT_THAT(german.Of("Für 3.000 Juwelen kaufen?"), testing::Contains("Buy Gems for 3,000?"));
    EXPECT_TRUE(german.IsLeftInEnglish("Gems"));
    // OK reads the same in both tables, so finding it doesn't mean that a translation is absent.
    EXPECT_FALSE(german.IsLeftInEnglish("OK"));
}

}  // namespace

}  // namespace Velmora
