/*
 * Implements the pieces of a developer page in two halves that run at different times. Draw stores
 * the new content in the field and queues the field in the context; OnGUI later places and paints
 * it, and records clicks and edits in its members. The next Draw hands those members back to the
 * page, so they are the only link between the halves. The context keeps plain pointers, which
 * means that a field has to outlive the frame in which it was queued.
 */
#include "core/debug/debug_fields.h"

#include <algorithm>

#include "core/debug/debug_menu_context.h"
#include "core/debug/rect_helper.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/gui/gui.h"

namespace Velmora {

void StringField::Draw(DebugMenuContext& context, std::string_view newText, bool isBold) {
    // Copies the text, because the view may be gone by the time OnGUI runs.
    SetText(newText);
    drawBold = isBold;
    context.Draw(*this);
}

void LabelField::OnGUI(DebugMenuContext& context) {
    context.GetGui().Label(Text(), *context.Style().labels[drawBold ? 3 : 0]);
}

// ---------------------------------------------------------------------------------------------------------

bool ButtonField::Draw(DebugMenuContext& context, std::string_view newText) {
    StringField::Draw(context, newText);
    // Reads and clears the click in one step, so one click is answered once.
    return std::exchange(trigger, false);
}

void ButtonField::OnGUI(DebugMenuContext& context) {
    Gui& gui = context.GetGui();
    const GuiStyle& style = *context.Style().button;
    GuiSpace space{style.SizeOf(Text())};
    if (fixedSize) {
        // A width estimated from the character count: at a line height of 20, five characters get
        // 100 pixels, and two get the minimum of 60 instead of 40.
        space.size.x =
            std::max(context.LineHeight() * static_cast<float>(CharacterCount(Text())), MIN_BUTTON_WIDTH);
        space.growsWide = false;
    }
    // Sets the flag but doesn't reset it here: a click has to last until the page asks in Draw.
    if (gui.Button(gui.Place(space), Text(), style)) trigger = true;
}

// ---------------------------------------------------------------------------------------------------------

bool CategoryField::Draw(DebugMenuContext& context) {
    context.Draw(*this);
    // The state before this frame's click, since OnGUI hasn't run yet. Content therefore appears
    // or vanishes one frame later.
    return showContent;
}

bool CategoryField::Draw(DebugMenuContext& context, std::string_view newText) {
    SetText(newText);
    return Draw(context);
}

void CategoryField::OnGUI(DebugMenuContext& context) {
    if (context.GetGui().Button((showContent ? "-" : "+") + Text(), context.Category(indent)))
        showContent = !showContent;
}

TitleField::TitleField(std::string text, bool isTitle) : CategoryField(std::move(text)), isTitle(isTitle) {
    // Reads the base's copy, as the parameter has been moved from. "Settings" gives "Sett...", and
    // an empty text still gives "...".
    std::string_view rest = Text();
    for (int i = 0; i < SHORT_SIZE && !rest.empty(); ++i) AppendCharacter(shortTitle, TakeCharacter(rest));
    shortTitle += "...";
}

// The short form may be empty here; ShownText then falls back to the full text.
TitleField::TitleField(std::string shortTitle, std::string text, bool isTitle)
    : CategoryField(std::move(text)), isTitle(isTitle), shortTitle(std::move(shortTitle)) {}

std::string TitleField::ShownText(const DebugMenuContext& context) const {
    if (context.UseShortNames()) return shortTitle.empty() ? Text() : shortTitle;
    return isTitle && ShowContent() ? "> " + Text() : Text();
}

const GuiStyle& TitleField::Style(const DebugMenuContext& context) const {
    return isTitle ? context.Title(ShowContent()) : context.Category(indent);
}

void TitleField::OnGUI(DebugMenuContext& context) {
    if (context.GetGui().Button(ShownText(context), Style(context))) SetShowContent(!ShowContent());
}

// Measures the same text and style that OnGUI draws, so the result changes with short names and,
// for a title, with the "> " of an open one.
float TitleField::GetSize(const DebugMenuContext& context) const {
    return Style(context).SizeOf(ShownText(context)).x;
}

// ---------------------------------------------------------------------------------------------------------

void ProgressBarField::Draw(DebugMenuContext& context, std::string_view newText, float newProgress) {
    // Keeps the filled part within the bar: 1.7 is drawn as 1.
    progress = std::clamp(newProgress, 0.0f, 1.0f);
    StringField::Draw(context, newText);
}

void ProgressBarField::SetProgressMargin(float margin) {
    progressMargin = std::clamp(margin, 0.0f, 1.0f);
}

void ProgressBarField::ResetColors() {
    unloadedColor = {1, 0, 0};
    loadingColor = {1, 0.92f, 0.016f};
    loadedColor = {0.467f, 0.867f, 0.467f};
}

void ProgressBarField::OnGUI(DebugMenuContext& context) {
    const GuiStyle& label = *context.Style().labels[1];
    DrawBar(context, context.GetGui().Place(Text(), label), label);
}

// Paints three layers in a fixed order: background, filled part, text. The background still has
// the caller's tint, and the text comes last so that the filling doesn't cover it.
void ProgressBarField::DrawBar(DebugMenuContext& context, const Rect& bar, const GuiStyle& label) const {
    Gui& gui = context.GetGui();
    const DebugMenuStyle& style = context.Style();
    gui.Label(bar, {}, *style.progressBars[0]);
    const Color before = gui.tint;
    // Full is tested first, so it wins even with a margin of 1. With the margin at 0.2, a progress
    // of 0.2 is still unloaded and 0.5 is loading.
    gui.tint = progress >= 1 ? loadedColor : progress > progressMargin ? loadingColor : unloadedColor;
    // A bar 200 wide at a progress of 0.25 is filled for 50.
    gui.Label({bar.position, {bar.size.x * progress, bar.size.y}}, {}, *style.progressBars[1]);
    gui.tint = Black;
    gui.Label(bar, Text(), label);
    // The tint belongs to the whole Gui; without this, later fields would be drawn in black.
    gui.tint = before;
}

// ---------------------------------------------------------------------------------------------------------

FloatSliderField::FloatSliderField(std::string title, const SliderRange& range, std::string format)
    : title(std::move(title)), value(range.initial), format(std::move(format)) {
    // Sets both limits and pulls the initial value between them.
    SetRange(range.minimum, range.maximum);
}

void FloatSliderField::SetRange(float newMinimum, float newMaximum) {
    minimum = newMinimum;
    // std::clamp needs limits in order. A range from 5 to 3 becomes 5 to 5, and the value 5 with
    // it.
    maximum = std::max(newMinimum, newMaximum);
    value = std::clamp(value, minimum, maximum);
}

float FloatSliderField::Draw(DebugMenuContext& context) {
    const float shown = value;
    context.Draw(*this);
    return shown;
}

void FloatSliderField::OnGUI(DebugMenuContext& context) {
    Gui& gui = context.GetGui();
    const DebugMenuStyle& style = context.Style();
    const GuiStyle &left = *style.labels[0], &right = *style.labels[2];
    const std::string valueText = title + ": " + ToText(value, format);
    const std::string least = " [" + ToText(minimum, format) + " ",
                      most = " " + ToText(maximum, format) + "] ";
    valueWidth = std::max(valueWidth, left.SizeOf(valueText).x);

    Rect line = gui.Place(valueText, left);
    // The value and both limits have fixed widths, the slider's column has none.
    const auto columns = RectHelper::SplitX(
        line, {RectHelper::FixedSize(valueWidth), RectHelper::FixedSize(left.SizeOf(least).x), 1,
               RectHelper::FixedSize(right.SizeOf(most).x)});
    gui.Label(columns[0], valueText, left);
    gui.Label(columns[1], least, left);
    gui.Slider(columns[2], value, minimum, maximum, *style.sliders[0], *style.sliders[1]);
    gui.Label(columns[3], most, right);
}

void IntSliderField::OnGUI(DebugMenuContext& context) {
    FloatSliderField::OnGUI(context);
    // Rounds after the base has moved the value, so that the cast in Draw cuts nothing off: 2.6
    // becomes 3 instead of 2.
    value = std::nearbyint(value);
}

// ---------------------------------------------------------------------------------------------------------

const std::string& InputDebugField::Draw(DebugMenuContext& context) {
    context.Draw(*this);
    return value;
}

void InputDebugField::OnGUI(DebugMenuContext& context) {
    Gui& gui = context.GetGui();
    const GuiStyle& style = *context.Style().inputField;
    // Measured with one more character, so that an empty value still has something to measure.
    gui.TextField(gui.Place(value + "|", style), value, style);
}

void TextAreaField::Draw(DebugMenuContext& context, std::string_view text) {
    value = text;
    context.Draw(*this);
}

void TextAreaField::OnGUI(DebugMenuContext& context) {
    context.GetGui().Label(value, *context.Style().labels[0]);
}

int SelectionGridField::Draw(DebugMenuContext& context, std::vector<std::string> newOptions) {
    options = std::move(newOptions);
    context.Draw(*this);
    return selected;
}

void SelectionGridField::OnGUI(DebugMenuContext& context) {
    Gui& gui = context.GetGui();
    const GuiStyle& style = *context.Style().button;
    for (std::size_t i = 0; i < options.size(); ++i) {
        // Rows are opened and closed by index: 23 options give rows of 10, 10 and 3. The last
        // option closes a row that isn't full, and an empty list opens none.
        if (i % X_COUNT == 0) gui.BeginRow();
        const Rect place = gui.Place(options[i], style);
        if (gui.Button(place, options[i], style, selected == static_cast<int>(i)))
            selected = static_cast<int>(i);
        if (i % X_COUNT == X_COUNT - 1 || i + 1 == options.size()) gui.EndGroup();
    }
}

void SpaceField::OnGUI(DebugMenuContext& context) {
    context.GetGui().Space(static_cast<float>(count) * context.LineHeight());
}

void ToggleField::Draw(DebugMenuContext& context, bool isOn) {
    // Overwrites what the last click did. Unless the callback stores the new state where the page
    // reads it, the toggle flips back in the next frame.
    toggled = isOn;
    context.Draw(*this);
}

void ToggleField::OnGUI(DebugMenuContext& context) {
    Gui& gui = context.GetGui();
    const GuiStyle& style = *context.Style().toggle;
    // The callback gets the state after the click. It is optional, and calling an empty
    // std::function would throw.
    if (gui.Toggle(gui.Place(title, style), toggled, title, style) && onToggledValueChanged)
        onToggledValueChanged(title, toggled);
}

}  // namespace Velmora
