#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/debug/debug_fields.h"
#include "core/debug/debug_menu_style.h"
#include "engine/maths/shapes.h"

namespace Velmora {

class DebugMenuPage;
class Gui;

// What somebody looks for: words, separated by blanks or "_", in any order and whatever their capitals.
class SearchWords {
public:
    SearchWords() = default;
    explicit SearchWords(std::string_view text);
    bool IsEmpty() const { return words.empty(); }
    bool AreIn(std::string_view text) const;
    bool operator==(const SearchWords&) const = default;

private:
    std::vector<std::string> words;
};

// What fields that are added before its end have in common: a colour, a row. Keep it in a variable:
//
//   const auto row = context.DoHorizontal();
class [[nodiscard]] DebugScope {
public:
    DebugScope(DebugMenuContext* context, int indentBefore, std::function<void(Gui&)> end)
        : context(context), indentBefore(indentBefore), end(std::move(end)) {}
    DebugScope(DebugScope&& other)
        : context(std::exchange(other.context, nullptr)),
          indentBefore(other.indentBefore),
          end(std::move(other.end)) {}
    ~DebugScope();

private:
    DebugMenuContext* context;
    int indentBefore;
    std::function<void(Gui&)> end;
};

// A heading that opens and closes:
//
//   if (const auto options = context.AddCategory("Options")) context.AddLabel("None");
class [[nodiscard]] CategoryScope : public DebugScope {
public:
    CategoryScope(DebugScope scope, bool showContent)
        : DebugScope(std::move(scope)), showContent(showContent) {}
    bool ShowContent() const { return showContent; }
    explicit operator bool() const { return showContent; }

private:
    bool showContent;
};

// What developer pages write to, once a frame while the menu is open. A key names a field within its page: it
// keeps what was typed and opened there, and is its text unless there is another.
class DebugMenuContext {
public:
    explicit DebugMenuContext(Gui& gui) : gui(gui), style(gui) {}

    void AddLabel(std::string_view text);
    void AddHeader(std::string_view text);
    void AddTitle(std::string_view text) { AddLabel(text); }
    void AddError(std::string_view text);  // in red
    void AddTextArea(std::string_view text);
    void AddProgressBar(std::string_view text, float progress);  // 0 to 1
    void DoSpace(int lines = 1);

    // True once after a click.
    bool AddButton(std::string_view key) { return AddButton(key, key); }
    bool AddButton(std::string_view key, std::string_view text, bool fixedSize = false);
    CategoryScope AddCategory(std::string_view key, int indent = 1) { return AddCategory(key, {}, indent); }
    CategoryScope AddCategory(std::string_view key, std::string_view text, int indent = 1);
    // Shows a state that the page keeps; the callback tells what it should become.
    void AddToggle(std::string_view key, bool isOn, ToggleField::Callback callback = {});
    std::string AddInput(std::string_view key, std::string_view initial = {});
    float AddFloatSlider(std::string_view key, const SliderRange& range) {
        return AddFloatSlider(key, {}, range);
    }
    float AddFloatSlider(std::string_view key, std::string_view text, const SliderRange& range);
    int AddIntSlider(std::string_view key, const SliderRange& range) { return AddIntSlider(key, {}, range); }
    int AddIntSlider(std::string_view key, std::string_view text, const SliderRange& range);
    int AddSelectionGrid(std::string_view key, const std::vector<std::string>& options);

    DebugScope DoColor(const Color& color);
    DebugScope DoDisable(bool disable);
    DebugScope DoHorizontal();
    DebugScope DoIndent(int indent);

    // --- for fields and the menu ---

    struct Options {
        bool rightSideMenu = false;
        bool useShortNames = false;
        Rect cornerScreenSize;  // for small marks of pages, from the upper left corner
        std::string search;
    };
    void Reset(Options newOptions);  // a new frame begins
    void Draw(TitleField& title);
    void Draw(DebugField& field);
    void SetPage(DebugMenuPage* newPage) { page = newPage; }
    void KeepForFrame(std::shared_ptr<void> owner) { owners.push_back(std::move(owner)); }  // of fields

    bool ValidateSearch(std::string_view text) const { return searchWords.AreIn(text); }
    bool HasSearchFilter() const { return !searchWords.IsEmpty(); }
    bool HasFields() const { return !fields.empty(); }
    bool RightSideMenu() const { return options.rightSideMenu; }
    bool UseShortNames() const { return options.useShortNames; }
    const Rect& CornerScreenSize() const { return options.cornerScreenSize; }
    int Indent() const { return indent; }
    int MaxLineCount() const { return style.settings.validLineCount; }
    void SetMaxLineCount(int count) { style.settings.validLineCount = std::max(count, 1); }
    float LineHeight() const { return style.LineHeight(); }

    Gui& GetGui() const { return gui; }
    const DebugMenuStyle& Style() const { return style; }
    const GuiStyle& Title(bool isOpen) const { return *style.titles[isOpen]; }
    const GuiStyle& Category(int depth) const;

    float GetTitlesSize() const;
    void DrawTitles();
    void DrawFields();

private:
    friend class DebugScope;
    DebugScope Open(const std::function<void(Gui&)>& begin, std::function<void(Gui&)> end);
    void AddStep(std::function<void(Gui&)> step);
    DebugMenuPage& Page() const;

    Gui& gui;
    DebugMenuStyle style;
    Options options;
    SearchWords searchWords;
    int indent = 0;
    DebugMenuPage* page = nullptr;
    std::vector<TitleField*> titles;
    std::vector<DebugField*> fields;
    // What the two lists above need until the next frame.
    std::vector<std::shared_ptr<void>> owners;
    std::vector<std::unique_ptr<DebugField>> steps;
};

}  // namespace Velmora
