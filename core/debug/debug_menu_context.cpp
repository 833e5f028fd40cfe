/*
 * Records what developer pages add during a frame and replays it when the menu is drawn. Reset
 * begins the frame, the Add methods fetch fields from the current page and append them to one
 * list, and DrawFields runs through that list in order. Scopes put steps into the same list, one
 * where they open and one where they end, so colours, rows and indents surround exactly the fields
 * added between them. Titles go to a list of their own. Both lists hold plain pointers, which must
 * stay valid until the next Reset.
 */
#include "core/debug/debug_menu_context.h"

#include <algorithm>

#include "core/debug/debug_menu_page.h"
#include "engine/gui/gui.h"

namespace Velmora {

namespace {

constexpr float IndentSize = 10;  // pixels

// Changes ASCII letters alone; the bytes of other UTF-8 characters lie outside the range and pass
// through.
std::string ToLower(std::string text) {
    for (char& letter : text) {
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    }
    return text;
}

// Something that happens between fields.
class StepField : public DebugField {
public:
    // Wraps a function as a field, so that it keeps its place among the real ones.
    explicit StepField(std::function<void(Gui&)> step) : step(std::move(step)) {}
    void OnGUI(DebugMenuContext& context) override { step(context.GetGui()); }

private:
    std::function<void(Gui&)> step;
};

}  // namespace

SearchWords::SearchWords(std::string_view text) {
    std::string word;
    // The added blank ends the last word. "Foo__bar" gives "foo" and "bar": a second separator
    // finds the word empty and adds nothing.
    for (const char letter : ToLower(std::string(text)) + " ") {
        if (letter != ' ' && letter != '_')
            word += letter;
        else if (!word.empty())
            words.push_back(std::exchange(word, {}));
    }
}

bool SearchWords::AreIn(std::string_view text) const {
    const std::string lower = ToLower(std::string(text));
    // Parts of words count, so "men deb" is found in "DebugMenu". Without words the answer is
    // true, and an empty search lets everything through.
    return std::ranges::all_of(words,
                               [&](const std::string& word) { return lower.find(word) != lower.npos; });
}

DebugScope::~DebugScope() {
    // A scope that was moved from has no context and must not end anything a second time.
    if (!context) return;
    context->indent = indentBefore;
    if (end) context->AddStep(std::move(end));
}

void DebugMenuContext::AddStep(std::function<void(Gui&)> step) {
    steps.push_back(std::make_unique<StepField>(std::move(step)));
    // The list of steps owns the step; its address stays the same when that vector grows.
    fields.push_back(steps.back().get());
}

DebugScope DebugMenuContext::Open(const std::function<void(Gui&)>& begin, std::function<void(Gui&)> end) {
    AddStep(begin);
    // Remembers the indent as it is now, so a caller that deepens it has to do so afterwards.
    return {this, indent, std::move(end)};
}

// The state to come back to is known only when the fields are drawn, so both ends share a place for it.
DebugScope DebugMenuContext::DoColor(const Color& color) {
    const auto before = std::make_shared<Color>();
    // Captured by value, because these functions run in DrawFields, long after this call has
    // returned.
    return Open([=](Gui& gui) { *before = std::exchange(gui.tint, color); },
                [=](Gui& gui) { gui.tint = *before; });
}

DebugScope DebugMenuContext::DoDisable(bool disable) {
    const auto before = std::make_shared<bool>();
    // The inner scope wins: DoDisable(false) within DoDisable(true) enables its fields again.
    return Open([=](Gui& gui) { *before = std::exchange(gui.isEnabled, !disable); },
                [=](Gui& gui) { gui.isEnabled = *before; });
}

DebugScope DebugMenuContext::DoHorizontal() {
    return Open([](Gui& gui) { gui.BeginRow(); }, [](Gui& gui) { gui.EndGroup(); });
}

DebugScope DebugMenuContext::DoIndent(int depth) {
    // Nothing was opened, so there is no end step either.
    if (depth <= 0) return {this, indent, nullptr};
    DebugScope scope = Open(
        [=](Gui& gui) {
            // A row holds the blank space and a column beside it, in which the following fields
            // stack up. A depth of 2 moves them by 20 pixels. The two groups need the two ends
            // below.
            gui.BeginRow();
            gui.Space(static_cast<float>(depth) * IndentSize);
            gui.BeginColumn();
        },
        [](Gui& gui) {
            gui.EndGroup();
            gui.EndGroup();
        });
    indent += depth;
    return scope;
}

// ---------------------------------------------------------------------------------------------------------

DebugMenuPage& DebugMenuContext::Page() const {
    // Fields found by key live in the page, so there is nowhere to keep them without one.
    if (!page) throw StateError("Only a page that is being drawn can add fields by key");
    return *page;
}

void DebugMenuContext::AddLabel(std::string_view text) {
    Page().GrabField<LabelField>().Draw(*this, text);
}

void DebugMenuContext::AddHeader(std::string_view text) {
    Page().GrabField<LabelField>().Draw(*this, text, true);
}

void DebugMenuContext::AddError(std::string_view text) {
    // Needs its name: a temporary would end at once and put the old colour back before the label.
    const auto red = DoColor({1, 0, 0});
    AddLabel(text);
}

void DebugMenuContext::AddTextArea(std::string_view text) {
    Page().GrabField<TextAreaField>().Draw(*this, text);
}

void DebugMenuContext::AddProgressBar(std::string_view text, float progress) {
    Page().GrabField<ProgressBarField>().Draw(*this, text, progress);
}

void DebugMenuContext::DoSpace(int lines) {
    SpaceField& space = Page().GrabField<SpaceField>();
    space.count = std::max(lines, 0);
    Draw(space);
}

bool DebugMenuContext::AddButton(std::string_view key, std::string_view text, bool fixedSize) {
    ButtonField& button = Page().GrabField<ButtonField>(key);
    button.fixedSize = fixedSize;
    return button.Draw(*this, text);
}

CategoryScope DebugMenuContext::AddCategory(std::string_view key, std::string_view text, int depth) {
    CategoryField& category = Page().GrabField<CategoryField>(key);
    const bool isOpen = category.Draw(*this, text.empty() ? key : text);
    // The heading is queued before the indent begins and so stays at the outer depth. The scope
    // exists for a closed category too; the caller decides by its answer whether to fill it.
    return {DoIndent(depth), isOpen};
}

void DebugMenuContext::AddToggle(std::string_view key, bool isOn, ToggleField::Callback callback) {
    ToggleField& toggle = Page().GrabField<ToggleField>(key);
    toggle.title = key;
    // Replaced in every call, and run later while fields are drawn. What it captures must live
    // until then.
    toggle.onToggledValueChanged = std::move(callback);
    toggle.Draw(*this, isOn);
}

std::string DebugMenuContext::AddInput(std::string_view key, std::string_view initial) {
    return Page()
        .GrabField<InputDebugField>(key,
                                    [&] { return std::make_unique<InputDebugField>(std::string(initial)); })
        .Draw(*this);
}

namespace {

// The type of the slider matters: IntSliderField hides Draw instead of overriding it, so calling
// through the base would return a float. The range goes to the constructor alone; later limits
// need SetRange.
template <class Slider>
auto DrawSlider(DebugMenuContext& context, DebugMenuPage& page, std::string_view key, std::string_view text,
                const SliderRange& range) {
    Slider& slider =
        page.GrabField<Slider>(key, [&] { return std::make_unique<Slider>(std::string(text), range); });
    if (!text.empty()) slider.title = text;
    return slider.Draw(context);
}

}  // namespace

float DebugMenuContext::AddFloatSlider(std::string_view key, std::string_view text,
                                       const SliderRange& range) {
    return DrawSlider<FloatSliderField>(*this, Page(), key, text, range);
}

int DebugMenuContext::AddIntSlider(std::string_view key, std::string_view text, const SliderRange& range) {
    return DrawSlider<IntSliderField>(*this, Page(), key, text, range);
}

int DebugMenuContext::AddSelectionGrid(std::string_view key, const std::vector<std::string>& options) {
    return Page().GrabField<SelectionGridField>(key).Draw(*this, options);
}

// ---------------------------------------------------------------------------------------------------------

void DebugMenuContext::Reset(Options newOptions) {
    options = std::move(newOptions);
    titles.clear();
    // The pointers go before the steps and owners that keep their targets alive.
    fields.clear();
    steps.clear();
    owners.clear();
    indent = 0;
    style.VerifyFontSize(gui.ScreenSize());
    searchWords = SearchWords(options.search);
}

void DebugMenuContext::Draw(TitleField& title) {
    if (title.IsTitle())
        titles.push_back(&title);
    else
        Draw(static_cast<DebugField&>(title));
}

void DebugMenuContext::Draw(DebugField& field) {
    // Stored now, because the context's own indent has moved on by the time the field is drawn.
    field.indent = indent;
    fields.push_back(&field);
}

const GuiStyle& DebugMenuContext::Category(int depth) const {
    const int last = static_cast<int>(style.titles.size()) - 1;
    // Depths beyond the last style share it, and negative ones count as 0.
    return *style.titles[std::min(std::max(depth, 0) + DebugMenuStyle::PAGE_INDEX, last)];
}

float DebugMenuContext::GetTitlesSize() const {
    float widest = 0;
    for (const TitleField* title : titles)
        widest = std::max(widest, title->GetSize(*this) + static_cast<float>(title->indent) * IndentSize);
    return widest;
}

void DebugMenuContext::DrawTitles() {
    for (TitleField* title : titles) {
        gui.BeginRow();
        gui.Space(static_cast<float>(title->indent) * IndentSize);
        gui.BeginColumn();
        title->OnGUI(*this);
        gui.EndGroup();
        gui.EndGroup();
    }
}

void DebugMenuContext::DrawFields() {
    const bool useShortNames = std::exchange(options.useShortNames, false);  // there is room for long ones
    // OnGUI must not queue further fields: growing the vector would invalidate this loop.
    for (DebugField* field : fields) field->OnGUI(*this);
    options.useShortNames = useShortNames;
}

}  // namespace Velmora
