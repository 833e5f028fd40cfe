/*
 * Shows what the debug menu can draw, as a live example for authors of pages. One page advances a
 * ticker with each draw and uses it to change texts, progress bars and disabled scopes, split into
 * categories that fill in their content only while open. Indents, colors and disabling are held by
 * guard objects, so their effect ends with the C++ scope. The other page binds reflected fields to
 * its owner and shows the result of checking them.
 */
#include "devtools/pages/demo_pages.h"

#include "core/util/math_utils.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

namespace {

constexpr Color PureRed{1, 0, 0, 1}, PureGreen{0, 1, 0, 1};

void DrawIndents(DebugMenuContext& context) {
    context.AddLabel("I'm indented by zero");
    {
        // The guards must have names: an unnamed one would be destroyed at the end of its
        // statement, before the label is added. The second adds to the first, and both end at the
        // brace.
        const auto one = context.DoIndent(1);
        context.AddLabel("I'm indented by one");
        const auto another = context.DoIndent(1);
        context.AddLabel("I'm indented by one inside of the previous one");
    }
    {
        const auto two = context.DoIndent(2);
        context.AddLabel("I'm indented by two");
    }
    context.AddHeader("I am the header for the next section");
    context.AddLabel("There is a space after me");
    context.DoSpace();
    context.AddLabel("There is a space before me");
}

void DrawColors(DebugMenuContext& context) {
    context.AddLabel("I'm the default white color");
    // Red holds until the function returns; green replaces it only within the inner block.
    const auto red = context.DoColor(PureRed);
    context.AddLabel("I'm in red");
    {
        const auto green = context.DoColor(PureGreen);
        context.AddLabel("I'm in green within the red block");
    }
    context.AddLabel("I'm in red again");
}

}  // namespace

void DemoDebugPage::Describe(Description& page) {
    // Lists the ticker among the page's described members; DrawReflectedFields binds to it by its
    // name.
    page.Add<&DemoDebugPage::categoryTicker>();
}

void DemoDebugPage::Draw(DebugMenuContext& context) {
    // Counts draws, not time, and wraps to 0 before it reaches the maximum, so the progress in
    // DrawControls stays below 1.
    categoryTicker = (categoryTicker + 1) % TICKER_MAX_VALUE;
    // The result tells whether the category is open, and it lives until the end of the if
    // statement, so what is drawn there belongs to the category.
    if (const auto open = context.AddCategory("First category")) DrawCategories(context);
    if (const auto open = context.AddCategory("ReflectedField Demo")) DrawReflectedFields(context);
    if (const auto open = context.AddCategory("Indent demo")) DrawIndents(context);
    if (const auto open = context.AddCategory("Color demo")) DrawColors(context);
    if (const auto open = context.AddCategory("Disable demo")) DrawDisabling(context);
    if (const auto open = context.AddCategory("Controls demo")) DrawControls(context);
    context.AddLabel("I'm the last label, YaY");
}

void DemoDebugPage::DrawCategories(DebugMenuContext& context) const {
    context.AddLabel("First label in the list");
    context.AddLabel(Format("This label Shows the ticker: [{0}]", categoryTicker));
    if (const auto open = context.AddCategory("Second category")) context.AddLabel("There is nothing here");
    const std::string text = Format("Third category with a key and changing text: [{0}]", categoryTicker);
    // The fixed first argument is the key, while the text shown changes with each tick.
    if (const auto open = context.AddCategory("Third category", text))
        context.AddLabel("Here neither to be honest");
}

void DemoDebugPage::DrawReflectedFields(DebugMenuContext& context) {
    ReflectedField<int> ticker("categoryTicker");
    // Binding comes first, since the check and the value below depend on the object that holds the
    // member.
    ticker.Bind(*this);
    context.AddLabel("This RefField has been init correctly");
    {
        const auto indent = context.DoIndent(1);
        context.AddLabel(Format("Check(categoryTicker) == {0}", Check(context, {&ticker})));
        context.AddLabel(Format("categoryTicker.Value == {0}", ticker.Value()));
    }
    // Shows the failing case: no member has this name, so only the check is displayed and the
    // value is not read.
    ReflectedField<int> absent("thisFieldDoesntExist");
    absent.Bind(*this);
    context.AddLabel("This RefField is does not exist");
    const auto indent = context.DoIndent(1);
    context.AddLabel(Format("Check(thisFieldDoesntExist) == {0}", Check(context, {&absent})));
}

void DemoDebugPage::DrawDisabling(DebugMenuContext& context) const {
    context.AddLabel("I'm am not disabled");
    const bool isDisabled = categoryTicker < 50;
    const auto outer = context.DoDisable(isDisabled);
    context.AddLabel("I'm am disabled every 10 ticks");
    // The inner guard gets the opposite value; both last until the method returns.
    const auto inner = context.DoDisable(!isDisabled);
    context.AddLabel("I'm am in the opposite state to my scope");
}

void DemoDebugPage::DrawControls(DebugMenuContext& context) {
    context.AddLabel(Format("the button controlled value: [{0}]", buttonTick));
    context.AddLabel("First button is a toggle");
    // A press changes the value after the label above was written, so that label follows at the
    // next draw, while the button below already uses the new value.
    if (context.AddButton("Toggle Set value")) buttonTick = !buttonTick;
    context.AddLabel("Second button changes text with the status");
    // As with the third category, the key stays the same while the text follows the state.
    if (context.AddButton("Change Set value", buttonTick ? "Disable Set Value" : "Enable Set value"))
        buttonTick = !buttonTick;
    context.DoSpace();
    // The cast comes before the division, since dividing whole numbers would give 0 at each tick.
    const float progress = static_cast<float>(categoryTicker) / TICKER_MAX_VALUE;
    const std::string percent = Format("{0}%", ToPercent(progress));
    context.AddLabel(Format("The ticker has this value: [{0}] which is [{1}]", categoryTicker, percent));
    context.AddProgressBar("ProgressBar", progress);
    context.AddProgressBar("This text is different [" + percent + "]", progress);
    context.DoSpace();
}

void DemoRefFieldPage::Draw(GameDebugMenuServiceProvider& owner, DebugMenuContext& context) {
    const ReflectedFields fields = {&iAmAnInvalidField, &iAmAnotherInvalidField};
    // The owner is handed in with each draw, so the fields are bound anew before CheckPage looks
    // at them.
    for (IReflectedField* field : fields) field->Bind(owner);
    CheckPage(context, TypeName<DemoRefFieldPage>(), fields);
}

}  // namespace Velmora
