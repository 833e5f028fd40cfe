/*
 * Turns a text into placed letters and draws them. Content reads the text, LayOutAt breaks it into
 * lines for a font size and a width, and Shown picks the size and the line breaks that suit the
 * rectangle. Painting, finding links and placing the cursor all use the layout from Shown, so they
 * agree on where a letter is. These results are made on demand and kept in mutable fields, so a
 * setter that changes what they depend on has to drop them, mostly through Reflow.
 */
#include "engine/ui/label.h"

#include "engine/app/application.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

// fontSize is read from style, which works because style is declared before it in the class.
Label::Label()
    : Graphic(false, LabelStyles::Plain()->letters.color),
      style(LabelStyles::Plain()),
      fontSize(style->size) {}

void Label::SetText(std::string_view value) {
    if (text == value) return;
    text = value;
    // Reflow drops the layouts but keeps the content that was read, so whatever changes the
    // reading has to reset it too. SetReadsTags does the same.
    content.reset();
    Reflow();
}

void Label::SetReadsTags(bool value) {
    if (readsTags == value) return;
    readsTags = value;
    content.reset();
    Reflow();
}

void Label::SetStyle(std::shared_ptr<const LabelStyle> value) {
    // Style is never null after this, which the other methods rely on when they read from it.
    if (!value) value = LabelStyles::Plain();
    if (style == value) return;
    // What the label has of its own stays.
    if (fontSize == style->size) fontSize = value->size;
    // Size and colour count as the label's own when they differ from the old style, so both
    // comparisons must come before style is replaced. With an old size of 30 and a new one of 40,
    // a label at 30 goes to 40 and one at 24 stays.
    if (GetColor() == style->letters.color) SetColor(value->letters.color);
    style = std::move(value);
    Reflow();
}

void Label::SetStyle(std::string_view name) {
    SetStyle(Application::Current().Get<LabelStyles>().Find(name));
}

void Label::SetBend(Bend value) {
    // Bending acts while letters are drawn and leaves the layout alone, so a redraw is enough.
    bend = std::move(value);
    Redraw();
}

void Label::Reflow() {
    shown.reset();
    preferred.reset();
    wrappedHeight.reset();
    // The results are dropped even before the label is created, as something may have measured it
    // already. Redrawing and the new layout wait for creation.
    if (!WasCreated()) return;
    Redraw();
    Relayout();
}

void Label::OnResized() {
    // The other measures stay valid: the preferred size doesn't depend on the rectangle, and
    // wrappedHeight remembers its width.
    shown.reset();
    Redraw();
}

// ---------------------------------------------------------------------------------------------------------

const RichText& Label::Content() const {
    if (!content) content.emplace(text, readsTags);
    return *content;
}

TextLayout Label::LayOutAt(float size, float width) const {
    const auto font = Application::Current().Get<LabelStyles>().FindFont(style->font);
    return LayOut(Content(), {font.get(), size, style->lineHeight, width});
}

// Keeps the height for the last width asked. It is measured at the full fontSize, not at the size
// to which Shown may shrink the text.
float Label::HeightFor(float width) const {
    if (!wraps) return PreferredSize().y;
    if (!wrappedHeight || wrappedHeight->first != width)
        wrappedHeight = {width, LayOutAt(fontSize, width).size.y};
    return wrappedHeight->second;
}

Vector2 Label::PreferredSize() const {
    // With no limit to the width, the text isn't wrapped.
    if (!preferred) preferred = LayOutAt(fontSize, std::numeric_limits<float>::infinity()).size;
    return *preferred;
}

LayoutSize Label::GetLayoutSize(int axis) const {
    // The height uses the width the rectangle has at this moment, so the width must be settled
    // before axis 1 is asked.
    return {.preferred = axis == 0 ? PreferredSize().x : HeightFor(GetRect().Width())};
}

namespace {

bool BreaksOnlyBetweenWords(const TextLayout& layout, const RichText& text) {
    // The last line is left out, since it ends with the text and not with a break. The layout must
    // have at least one line. A narrow width can split a word in its middle, and then the last
    // letter is none of these three.
    return std::all_of(layout.lines.begin(), layout.lines.end() - 1, [&](const TextLayout::Line& line) {
        const char32_t last = text.letters[static_cast<std::size_t>(line.end) - 1].character;
        return last == U' ' || last == U'\n' || last == U'-';
    });
}

// Centred lines look best when they are about equally long, not with a single word in the last one.
template <class LayOutWithin>
void EvenOut(TextLayout& layout, const RichText& text, float width, const LayOutWithin& layOutWithin) {
    if (layout.lines.size() < 2) return;
    // Halves the range between a width that is taken as too narrow and the narrowest one accepted
    // so far; layout is always the one that belongs to high. From a width of 400 this takes six
    // tries, until the range is 3.125.
    float low = width / 2, high = width;
    while (high - low > 4) {
        const float middle = (low + high) / 2;
        TextLayout narrower = layOutWithin(middle);
        // A narrower try counts just when it costs nothing: as many lines, no more height and no
        // split word.
        if (narrower.lines.size() == layout.lines.size() && narrower.size.y <= layout.size.y + 0.01f &&
            BreaksOnlyBetweenWords(narrower, text)) {
            layout = std::move(narrower);
            high = middle;
        } else {
            low = middle;
        }
    }
}

bool EndsWithLoneWord(const TextLayout& layout, const RichText& text) {
    if (layout.lines.size() < 2) return false;
    const auto isGap = [&](int letter) {
        return text.letters[letter].character == U' ' || text.letters[letter].character == U'\n';
    };
    const TextLayout::Line& last = layout.lines.back();
    // After a written line break the word stands alone on purpose.
    if (text.letters[last.first - 1].character == U'\n') return false;
    for (int i = last.first; i < last.end; ++i) {
        if (isGap(i)) return false;
    }
    return true;
}

// Each try breaks the longest line a word earlier, until the last word gets company.
template <class LayOutWithin>
void PullWordDown(TextLayout& layout, const RichText& text, const LayOutWithin& layOutWithin) {
    // Works on a copy, so a try that fails leaves the caller's layout as it was.
    TextLayout tried = layout;
    while (EndsWithLoneWord(tried, text)) {
        // The size is that of the longest line, so slightly less width forces that line to break
        // earlier. "aaa bbb ccc" above "ddd" becomes "aaa bbb" above "ccc ddd". The width shrinks
        // with each try, so the loop ends at the latest when a line too many appears.
        tried = layOutWithin(tried.size.x - 0.1f);
        if (tried.lines.size() != layout.lines.size() || tried.size.y > layout.size.y + 0.01f ||
            !BreaksOnlyBetweenWords(tried, text))
            return;
    }
    layout = std::move(tried);
}

}  // namespace

// Tries the full size first, shrinks if that is allowed and needed, and improves the line breaks
// last. The reference it returns holds until Reflow or OnResized drops the result.
const Label::Fitted& Label::Shown() const {
    if (shown) return *shown;
    const Vector2 area = GetRect().Size();
    const float width = wraps ? area.x : std::numeric_limits<float>::infinity();
    const auto fits = [&](const TextLayout& layout) {
        // The small allowance keeps rounding from making a text shrink that fits exactly.
        return layout.size.x <= area.x + 0.01f && layout.size.y <= area.y + 0.01f;
    };
    shown = Fitted{fontSize, LayOutAt(fontSize, width), area};
    const bool shrinks = minFontSize > 0 && minFontSize < fontSize && !fits(shown->layout);
    float low = shrinks ? minFontSize : fontSize, high = fontSize;
    // The smallest size is the fallback and is kept even if the text doesn't fit at it.
    if (shrinks) shown = Fitted{low, LayOutAt(low, width), area};
    // Looks for the largest size that fits, to within half a unit: low has been accepted and high
    // was too large. Between 10 and 40 it tries 25 first, then 32.5 if that fits, and is done
    // after six tries. Without shrinking, low equals high and the loop is skipped.
    while (high - low > 0.5f) {
        const float middle = (low + high) / 2;
        TextLayout layout = LayOutAt(middle, width);
        if (fits(layout)) {
            shown = Fitted{middle, std::move(layout), area};
            low = middle;
        } else {
            high = middle;
        }
    }
    if (wraps) {
        // The size is settled by now, so both helpers change nothing but the width at which lines
        // break.
        const auto layOutWithin = [&](float less) { return LayOutAt(shown->size, less); };
        if (AlignmentShare(alignment).x == 0.5f)
            EvenOut(shown->layout, Content(), width, layOutWithin);
        else
            PullWordDown(shown->layout, Content(), layOutWithin);
    }
    return *shown;
}

// ---------------------------------------------------------------------------------------------------------

Vector2 Label::Corner(const TextLayout& layout) const {
    const Rect area = GetRect().LocalRect();
    const float free = area.size.y - layout.size.y;
    // y grows upwards, so a share of 0 puts the text at the top and 1 at the bottom. In a
    // rectangle 100 high, a text of 40 with share 0.5 starts 70 above the lower edge and ends 30
    // above it. A text that is too high has negative free room and sticks out by the same shares.
    return {area.position.x, area.position.y + area.size.y - free * AlignmentShare(alignment).y};
}

float Label::LineStart(const TextLayout& layout, const TextLayout::Line& line) const {
    return (GetRect().Width() - line.width) * AlignmentShare(alignment).x;
}

TextStyle Label::LettersOf(const RichText::Format& format, const Color& color) const {
    TextStyle letters = format.style ? format.style->letters : style->letters;
    // A colour from a tag wins over that of a tag's style, and the label's own colour comes last.
    const Color own = format.color ? *format.color : format.style ? letters.color : color;
    // The label's colour already contains its alpha, so just the other two are multiplied with it.
    // At a label alpha of 0.5, plain letters would otherwise end at 0.25. Outline and underlay are
    // scaled below so that they fade along.
    letters.color = own.WithAlpha(own.a * (format.color || format.style ? color.a : 1));
    for (std::size_t i = 0; i < gradient.size(); ++i) letters.gradient[i] = letters.gradient[i] * gradient[i];
    letters.outlineColor.a *= color.a;
    letters.underlayColor.a *= color.a;
    return letters;
}

void Label::Paint(CanvasBatch& batch, const Color& color) {
    const TextLayout& layout = Shown().layout;
    const RichText& rich = Content();
    // Kept between calls to reuse its memory, so it must be cleared first. The entries follow the
    // order of rich.formats, because letters look up their style by the format's number.
    thread_local std::vector<TextStyle> styles;
    styles.clear();
    for (const RichText::Format& format : rich.formats) styles.push_back(LettersOf(format, color));

    const Vector2 corner = Corner(layout);
    struct Stroke {
        Rect area;
        Color color;
    };
    std::vector<Stroke> strokes;
    for (const TextLayout::Line& line : layout.lines) {
        const float start = corner.x + LineStart(layout, line);
        // Letters are counted through the whole text and the layout isn't cut, so the visible ones
        // don't move as more appear.
        for (int i = line.first; i < line.end && i < visibleLetters; ++i) {
            const TextLayout::Letter& letter = layout.letters[i];
            const RichText::Letter& source = rich.letters[i];
            const RichText::Format& format = rich.formats[source.format];
            if (source.character == U'\n') continue;
            Vector3 origin(start + letter.origin.x, corner.y + letter.origin.y, 0);
            if (format.sprite >= 0) {
                // The advance holds the picture and a margin of 5% of its width on either side: an
                // advance of 22 gives a picture 20 wide that starts 1 further in. It is centred
                // between the font's ascender and descender.
                const float height = letter.size * InlinePicture, width = letter.advance / 1.1f;
                const float middle = (letter.font->Ascender() + letter.font->Descender()) * letter.size / 2;
                const float low = origin.y + middle - height / 2;
                // White keeps the picture's own colours; of the label's colour just the alpha
                // applies.
                batch.AddSprite(rich.sprites[format.sprite],
                                {{origin.x + width * 0.05f, low}, {width, height}}, White.WithAlpha(color.a));
                continue;
            }
            Vector3 right = Right * letter.size, up = Up * letter.size;
            // May change all three vectors, so it has to run before the letter is added and before
            // the stroke below takes its place from origin.
            if (bend) bend(letter, origin, right, up);
            batch.AddLetter(*letter.font, source.character, origin, right, up, styles[source.format]);
            if (!format.isStruck) continue;
            const Rect area{{origin.x, origin.y + 0.24f * letter.size},
                            {letter.advance, 0.08f * letter.size}};
            // Lengthens the last stroke when height and colour are the same, instead of adding one
            // for each letter. A stroke that starts at 10 and reaches a letter at 34 with an
            // advance of 8 becomes 32 wide.
            const bool goesOn = !strokes.empty() && strokes.back().area.position.y == area.position.y &&
                                strokes.back().color == styles[source.format].color;
            if (goesOn)
                strokes.back().area.size.x = area.position.x + area.size.x - strokes.back().area.position.x;
            else
                strokes.push_back({area, styles[source.format].color});
        }
    }
    // The strokes were collected so that they can be added after the letters are drawn.
    batch.DrawLetters();
    for (const Stroke& stroke : strokes) batch.AddRect(stroke.area, stroke.color);
}

std::optional<std::string> Label::LinkAt(const Vector2& screenPoint, const Ref<Camera>& camera) const {
    Vector2 point;
    if (!GetRect().ScreenToLocal(screenPoint, camera, point)) return std::nullopt;
    const TextLayout& layout = Shown().layout;
    const Vector2 corner = Corner(layout);
    for (const TextLayout::Line& line : layout.lines) {
        // Top and bottom are measured from the corner with y upwards, so top is the larger one.
        if (point.y > corner.y + line.top || point.y < corner.y + line.bottom) continue;
        // Letter places count from the start of their line, which differs from line to line unless
        // the text is aligned left. A point exactly between two letters belongs to the right one.
        const float x = point.x - corner.x - LineStart(layout, line);
        for (int i = line.first; i < line.end; ++i) {
            const TextLayout::Letter& letter = layout.letters[i];
            const int link = Content().formats[Content().letters[i].format].link;
            if (link >= 0 && x >= letter.origin.x && x < letter.origin.x + letter.advance)
                return Content().links[link];
        }
    }
    return std::nullopt;
}

Rect Label::TextArea() const {
    const TextLayout& layout = Shown().layout;
    const Vector2 corner = Corner(layout);
    const float left = (GetRect().Width() - layout.size.x) * AlignmentShare(alignment).x;
    // The corner is the upper left, while a Rect starts at its lower edge, hence the height is
    // subtracted.
    return {{corner.x + left, corner.y - layout.size.y}, layout.size};
}

Rect Label::PaintedArea() const {
    // Room for outlines and shadows; bent letters can be anywhere.
    const float rim = bend ? 1e6f : Shown().size;
    const Rect text = TextArea();
    return {text.position - rim, text.size + 2 * rim};
}

Rect Label::CursorAt(int letter) const {
    const TextLayout& layout = Shown().layout;
    const Vector2 corner = Corner(layout);
    const auto line = std::ranges::find_if(layout.lines, [&](const auto& l) { return letter < l.end; });
    // A number past the last letter belongs to the last line, so the layout needs at least one.
    const TextLayout::Line& found = line == layout.lines.end() ? layout.lines.back() : *line;
    // Stays 0 for an empty text, which leaves the cursor where an empty line would start by the
    // alignment. Past the last letter it is that letter's end: origin 50 and advance 10 give 60.
    float x = 0;
    if (letter < static_cast<int>(layout.letters.size()))
        x = layout.letters[letter].origin.x;
    else if (found.end > found.first)
        x = layout.letters[found.end - 1].origin.x + layout.letters[found.end - 1].advance;
    constexpr float Width = 2;
    return {{corner.x + LineStart(layout, found) + x, corner.y + found.bottom},
            {Width, found.top - found.bottom}};
}

void Label::Describe(Description& label) {
    Graphic::Describe(label);
    label.Add("text", &Label::Text, &Label::SetText);
    // The types are spelled out because SetStyle has two overloads, and this picks the one that
    // takes a style instead of a name.
    label.Add<Label, const std::shared_ptr<const LabelStyle>&, std::shared_ptr<const LabelStyle>>(
        "style", &Label::Style, &Label::SetStyle);
    label.Add("size", &Label::FontSize, &Label::SetFontSize);
    label.Add("minSize", &Label::MinFontSize, &Label::SetMinFontSize);
    label.Add("alignment", &Label::GetAlignment, &Label::SetAlignment);
    label.Add("wraps", &Label::Wraps, &Label::SetWraps);
    label.Add("readsTags", &Label::ReadsTags, &Label::SetReadsTags);
    label.Add("visibleLetters", &Label::VisibleLetters, &Label::SetVisibleLetters);
}

}  // namespace Velmora
