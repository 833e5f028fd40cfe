#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/ui/alignment.h"
#include "engine/ui/graphic.h"
#include "engine/ui/label_style.h"
#include "engine/ui/text_layout.h"

namespace Velmora {

// A text. Its letters, sizes and colours come from a style; what is set for the label itself wins. Tags
// change parts of it (engine/ui/rich_text.h).
class Label : public Graphic {
public:
    Label();

    const std::string& Text() const { return text; }
    void SetText(std::string_view value);
    const std::shared_ptr<const LabelStyle>& Style() const { return style; }
    void SetStyle(std::shared_ptr<const LabelStyle> value);
    void SetStyle(std::string_view name);

    float FontSize() const { return fontSize; }
    void SetFontSize(float value) { ChangeText(fontSize, value); }
    // If above 0, a text that is too large for its rectangle shrinks, down to this.
    float MinFontSize() const { return minFontSize; }
    void SetMinFontSize(float value) { ChangeText(minFontSize, value); }
    float ShownFontSize() const { return Shown().size; }  // with shrinking
    Alignment GetAlignment() const { return alignment; }
    void SetAlignment(Alignment value) { Change(alignment, value); }
    bool Wraps() const { return wraps; }
    void SetWraps(bool value) { ChangeText(wraps, value); }
    // Off for what players write: their tags are shown as they stand.
    bool ReadsTags() const { return readsTags; }
    void SetReadsTags(bool value);

    // Colours of each letter's corners, multiplied with its own: bottom left, top left, top right, bottom
    // right.
    void SetGradient(const std::array<Color, 4>& value) { Change(gradient, value); }

    // Shows only the first letters, which stay where they are in the whole text.
    int VisibleLetters() const { return visibleLetters; }
    void SetVisibleLetters(int value) { Change(visibleLetters, value); }
    int LetterCount() const { return static_cast<int>(Content().letters.size()); }  // tags don't count
    std::string ShownText() const { return Content().Plain(visibleLetters); }

    // With real font measures, at once. The width is that of the longest line as it is written.
    float HeightFor(float width) const;
    Vector2 PreferredSize() const;  // not wrapped

    // The link under a point of the screen.
    std::optional<std::string> LinkAt(const Vector2& screenPoint, const Ref<Camera>& camera) const;

    // Around the lines as they are shown, in the coordinates of the rectangle.
    Rect TextArea() const;
    // A narrow mark before the letter with this number, or after the last one.
    Rect CursorAt(int letter) const;

    // Moves and turns single letters while they are drawn: places are seen from the rectangle's pivot, right
    // and up are as long as the font size.
    using Bend = std::function<void(const TextLayout::Letter&, Vector3& origin, Vector3& right, Vector3& up)>;
    void SetBend(Bend value);

    void OnResized() override;
    LayoutSize GetLayoutSize(int axis) const override;

    static void Describe(Description& label);

protected:
    void Paint(CanvasBatch& batch, const Color& color) override;
    Rect PaintedArea() const override;

private:
    struct Fitted {
        float size;
        TextLayout layout;
        Vector2 area;  // for which it was made
    };
    template <class T>
    void ChangeText(T& value, T newValue) {
        if (value == newValue) return;
        value = newValue;
        Reflow();
    }
    void Reflow();  // the letters have changed places
    const RichText& Content() const;
    const Fitted& Shown() const;
    TextLayout LayOutAt(float size, float width) const;
    Vector2 Corner(const TextLayout& layout) const;  // upper left of the text, by the alignment
    float LineStart(const TextLayout& layout, const TextLayout::Line& line) const;
    TextStyle LettersOf(const RichText::Format& format, const Color& color) const;

    std::string text;
    std::shared_ptr<const LabelStyle> style;
    float fontSize;
    float minFontSize = 0;
    Alignment alignment = Alignment::MiddleCenter;
    bool wraps = true;
    bool readsTags = true;
    int visibleLetters = std::numeric_limits<int>::max();
    std::array<Color, 4> gradient{White, White, White, White};
    Bend bend;

    mutable std::optional<RichText> content;
    mutable std::optional<Fitted> shown;
    mutable std::optional<Vector2> preferred;
    mutable std::optional<std::pair<float, float>> wrappedHeight;  // of a width
};

}  // namespace Velmora
