/*
 * Sends a touch, typed text and key presses through Input, and checks what an input field takes,
 * shows and reports. What is sent takes effect in the next Step.
 */
#include "engine/ui/input_field.h"

#include "engine/graphics/window.h"
#include "engine/ui/label.h"
#include "engine/ui/tests/ui_test.h"

namespace Velmora {
namespace {

TEST_F(UiTest, InputFieldsTakeWhatIsTyped) {
    SceneObject& object = Author(R"({ name: Field, components: [ UiRect: { size: [300, 50] }, Image,
        InputField: { label: Text, placeholder: Hint, characterLimit: 5 } ], children: [
        { name: Text, components: [ Label ] }, { name: Hint, components: [ Label: { text: Name } ] } ] })");
    InputField& field = *object.Get<InputField>();
    Input& input = application.Get<Input>();
    std::vector<std::string> changes;
    field.changed.Add([&](const std::string& text) { changes.push_back(text); });
    Step();
    input.Type("x");  // to nobody
    Step();
    // The touch lands on the field in the middle of the screen and makes it write; the x typed
    // before is lost.
    input.Press(0, {640, 360});
    input.Lift(0);
    Step(3);
    ASSERT_TRUE(field.IsWriting());
    EXPECT_TRUE(field.placeholder->IsActive());

    // The limit of 5 counts letters, not bytes: é takes two bytes in UTF-8, yet these five fit and
    // nothing of the next text does. The < is shown as typed.
    input.Type("Zoé<b");
    input.Type("toolong");
    Step();
    EXPECT_EQ(field.Text(), "Zoé<b");
    EXPECT_EQ(field.label->ShownText(), "Zoé<b");
    EXPECT_FALSE(field.placeholder->IsActive());
    // Two steps back from the end lead behind the é, which the backspace removes. The line break
    // typed next is not taken.
    for (const int key : {+WindowKey::Left, +WindowKey::Left, +WindowKey::Backspace})
        input.Type(KeyPress{.key = key});
    input.Type("\n");
    Step();
    EXPECT_EQ(field.Text(), "Zo<b");
    input.Type("e");
    input.Type(KeyPress{.key = WindowKey::Enter});
    input.Type("!");
    Step();
    EXPECT_EQ(field.Text(), "Zoe<b");
    EXPECT_FALSE(field.IsWriting());
    // One entry for each step that changed the text; the mark typed after Enter finds nobody
    // writing.
    EXPECT_EQ(changes, std::vector<std::string>({"Zoé<b", "Zo<b", "Zoe<b"}));
}

}  // namespace
}  // namespace Velmora
