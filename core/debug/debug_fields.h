#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/color.h"
#include "engine/maths/shapes.h"

namespace Velmora {

class DebugMenuContext;
struct GuiStyle;

// The pieces of a developer page. Pages usually reach them through the context: context.AddButton("More").
// They can also hold some of their own, and hand them in with Draw in every frame.
//
// A field is handed in during the update and drawn later in the frame; what the developer does to it reaches
// the page in the next frame.
class DebugField {
public:
    virtual ~DebugField() = default;

    virtual void OnGUI(DebugMenuContext& context) = 0;

    int indent = 0;  // the context sets it
};

class StringField : public DebugField {
public:
    StringField() = default;
    explicit StringField(std::string text) : text(std::move(text)) {}

    const std::string& Text() const { return text; }
    virtual void SetText(std::string_view value) { text = value; }
    void Draw(DebugMenuContext& context, std::string_view text, bool isBold = false);

    bool drawBold = false;

private:
    std::string text;
};

class LabelField : public StringField {
public:
    using StringField::StringField;
    void OnGUI(DebugMenuContext& context) override;
};

class ButtonField : public StringField {
public:
    static constexpr float MIN_BUTTON_WIDTH = 60;
    using StringField::StringField;
    // True once after a click.
    bool Draw(DebugMenuContext& context, std::string_view text);
    void OnGUI(DebugMenuContext& context) override;

    bool fixedSize = false;  // as wide as its text, not as the page

private:
    bool trigger = false;
};

// A heading that opens and closes what follows it.
class CategoryField : public StringField {
public:
    CategoryField() = default;
    explicit CategoryField(std::string text) : StringField(std::move(text)) {}

    // Both answer whether it is open.
    bool Draw(DebugMenuContext& context);
    bool Draw(DebugMenuContext& context, std::string_view text);
    void OnGUI(DebugMenuContext& context) override;

    bool ShowContent() const { return showContent; }
    void SetShowContent(bool show) { showContent = show; }

private:
    bool showContent = false;
};

// The heading of a page or a notebook.
class TitleField : public CategoryField {
public:
    static constexpr int SHORT_SIZE = 4;
    // Without a short form it is the beginning of the text. A title stands in the left column of the menu.
    explicit TitleField(std::string text = {}, bool isTitle = false);
    TitleField(std::string shortTitle, std::string text, bool isTitle);

    void OnGUI(DebugMenuContext& context) override;
    float GetSize(const DebugMenuContext& context) const;  // how wide it would like to be
    bool IsTitle() const { return isTitle; }

private:
    std::string ShownText(const DebugMenuContext& context) const;
    const GuiStyle& Style(const DebugMenuContext& context) const;

    bool isTitle;
    std::string shortTitle;
};

class ProgressBarField : public StringField {
public:
    void Draw(DebugMenuContext& context, std::string_view text, float progress);
    void OnGUI(DebugMenuContext& context) override;

    void SetProgressMargin(float margin);  // up to here it counts as not begun
    void ResetColors();
    Color unloadedColor, loadingColor, loadedColor;

    ProgressBarField() { ResetColors(); }

protected:
    void DrawBar(DebugMenuContext& context, const Rect& bar, const GuiStyle& label) const;

private:
    float progressMargin = 0.2f;
    float progress = 0;
};

struct SliderRange {
    float minimum;
    float maximum;
    float initial;
};

class FloatSliderField : public DebugField {
public:
    FloatSliderField(std::string title, const SliderRange& range, std::string format = "F2");

    float Draw(DebugMenuContext& context);
    void SetRange(float minimum, float maximum);  // the value follows
    void OnGUI(DebugMenuContext& context) override;

    std::string title;
    float value;

private:
    std::string format;
    float minimum, maximum;
    float valueWidth = 100;  // the widest so far: the slider doesn't jump while it moves
};

class IntSliderField : public FloatSliderField {
public:
    IntSliderField(std::string title, const SliderRange& range)
        : FloatSliderField(std::move(title), range, "") {}
    int Draw(DebugMenuContext& context) { return static_cast<int>(FloatSliderField::Draw(context)); }
    void OnGUI(DebugMenuContext& context) override;
};

class InputDebugField : public DebugField {
public:
    explicit InputDebugField(std::string value = {}) : value(std::move(value)) {}
    const std::string& Draw(DebugMenuContext& context);
    void OnGUI(DebugMenuContext& context) override;

    std::string value;
};

class TextAreaField : public DebugField {
public:
    void Draw(DebugMenuContext& context, std::string_view text);
    void OnGUI(DebugMenuContext& context) override;

private:
    std::string value;
};

class SelectionGridField : public DebugField {
public:
    static constexpr std::size_t X_COUNT = 10;
    int Draw(DebugMenuContext& context, std::vector<std::string> options);
    void OnGUI(DebugMenuContext& context) override;

    int selected = 0;

private:
    std::vector<std::string> options;
};

class SpaceField : public DebugField {
public:
    void OnGUI(DebugMenuContext& context) override;
    int count = 1;  // lines
};

class ToggleField : public DebugField {
public:
    using Callback = std::function<void(std::string_view title, bool isOn)>;
    explicit ToggleField(std::string title = {}) : title(std::move(title)) {}
    void Draw(DebugMenuContext& context, bool isOn);
    void OnGUI(DebugMenuContext& context) override;

    std::string title;
    bool toggled = false;
    Callback onToggledValueChanged;
};

}  // namespace Velmora
