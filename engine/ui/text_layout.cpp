/*
 * Breaks a text into lines that fit a width and gives each letter its place. One pass sets letters
 * along x until one crosses the edge, then takes back those after the last place to break and
 * reads them again on the next line. Heights are settled only when a line ends, since its tallest
 * letter decides them. Letters in the result keep the same index as in the text, which ending a
 * line relies on.
 */
#include "engine/ui/text_layout.h"

#include "engine/app/application.h"
#include "engine/ui/label_style.h"

namespace Velmora {

namespace {

// U+200B has no width but still allows a break. The no-break space 0xA0 is left out on purpose of
// breaking: it counts as a visible letter here.
bool IsBlank(char32_t character) {
    return character == U' ' || character == U'\t' || character == 0x200B;
}

class Flow {
public:
    Flow(const RichText& text, const TextMeasures& measures) : text(text), measures(measures) {}

    TextLayout Run() {
        const int count = static_cast<int>(text.letters.size());
        result.letters.reserve(text.letters.size());
        for (int i = 0; i < count; ++i) {
            const char32_t character = text.letters[i].character;
            if (character == U'\n') {
                // The line break gets an entry without width, or the indices of result and text
                // would drift apart.
                Add(i, 0);
                EndLine(i + 1);
                continue;
            }
            const float advance = Advance(i);
            // Blanks may stand out beyond the edge; they aren't seen.
            if (!IsBlank(character) && x + advance > measures.width + 1e-3f && i > lineStart) {
                // Back to the last place to break at, or into the word if it fills the line alone.
                const int from = breakAt > lineStart ? breakAt : i;
                result.letters.resize(static_cast<std::size_t>(from));
                EndLine(from);
                // The loop's own step leads back to from, whose advance is measured anew because
                // kerning doesn't reach across lines.
                i = from - 1;
                continue;
            }
            Add(i, advance);
            const RichText::Format& format = text.formats[text.letters[i].format];
            if (!format.staysTogether && (IsBlank(character) || EndsPartOfWord(i))) breakAt = i + 1;
        }
        // Runs for an empty text and after a final line break too, so there is at least one line.
        EndLine(count);
        result.size.y = -y;
        return std::move(result);
    }

private:
    // What is joined by a hyphen may be parted, but not a short "-lui" or "-lo" from its verb.
    bool EndsPartOfWord(int i) const {
        constexpr int ShortestPart = 5;  // with the punctuation behind it
        if (text.letters[i].character != U'-') return false;
        // From here i is the first letter behind the hyphen. "well-known" has 5 there and may be
        // parted; "give-me," has 3 with its comma and may not.
        int end = ++i;
        const auto isWithinWord = [&](char32_t character) {
            return !IsBlank(character) && character != U'\n' && character != U'-' && character != 0xA0;
        };
        while (end < static_cast<int>(text.letters.size()) && isWithinWord(text.letters[end].character))
            ++end;
        return end - i >= ShortestPart;
    }

    const Font* FontOf(const RichText::Format& format) {
        if (!format.style) return measures.font;
        return Application::Current().Get<LabelStyles>().FindFont(format.style->font).get();
    }

    float SizeOf(const RichText::Format& format) const {
        // A size in units wins over the share: with a share of 1.5, a text of size 20 gets letters
        // of 30.
        return format.sizeInUnits > 0 ? format.sizeInUnits : measures.size * format.sizeShare;
    }

    // From this letter's place to the next one's; the correction towards the one before counts with it.
    float Advance(int i) {
        const RichText::Letter& letter = text.letters[i];
        const RichText::Format& format = text.formats[letter.format];
        const float size = SizeOf(format);
        if (format.sprite >= 0) {
            // A picture without height counts as square. One of 32 by 16 at size 10 takes 10 * 2 *
            // 1.2 * 1.1 = 26.4 units.
            const Vector2 picture = text.sprites[format.sprite].size;
            return size * (picture.y > 0 ? picture.x / picture.y : 1) * InlinePicture * 1.1f;
        }
        const Font* font = FontOf(format);
        kerning = 0;
        // Only neighbours on the same line and of the same format are drawn together or apart.
        if (i > lineStart && text.letters[i - 1].format == letter.format)
            kerning = font->Kerning(text.letters[i - 1].character, letter.character) * size;
        return font->Advance(letter.character) * size + kerning;
    }

    void Add(int i, float advance) {
        const RichText::Format& format = text.formats[text.letters[i].format];
        // Kerning moves the letter itself, not just the next one: with an advance of 11 that
        // includes -1, the letter starts at x - 1 and is 12 wide, ending at x + 11.
        result.letters.push_back({i, FontOf(format), {x + kerning, 0}, SizeOf(format), advance - kerning});
        kerning = 0;
        x += advance;
    }

    void EndLine(int end) {
        TextLayout::Line line{lineStart, end, 0, y, 0, 0};
        float ascender = 0, height = 0;
        for (int i = lineStart; i < end; ++i) {
            const TextLayout::Letter& letter = result.letters[i];
            ascender = std::max(ascender, letter.font->Ascender() * letter.size);
            height = std::max(height, letter.font->LineHeight() * letter.size);
            // The last visible letter sets the width, so blanks at the end don't count.
            if (letter.advance > 0 && !IsBlank(text.letters[i].character))
                line.width = letter.origin.x + letter.advance;
        }
        // Only a last line can be empty, as a line break belongs to the line it ends. Without
        // letters the text's own font gives the height.
        if (lineStart == end) {
            ascender = measures.font->Ascender() * measures.size;
            height = measures.font->LineHeight() * measures.size;
        }
        // All sizes share one baseline, set by the highest ascender. The factor lineHeight widens
        // the step to the next line but not this line's bottom.
        line.baseline = y - ascender;
        line.bottom = y - height;
        for (int i = lineStart; i < end; ++i) result.letters[i].origin.y = line.baseline;
        y -= height * measures.lineHeight;
        result.size.x = std::max(result.size.x, line.width);
        result.lines.push_back(line);
        lineStart = breakAt = end;
        x = 0;
    }

    const RichText& text;
    const TextMeasures& measures;
    TextLayout result;
    float x = 0, y = 0, kerning = 0;
    int lineStart = 0, breakAt = 0;
};

}  // namespace

TextLayout LayOut(const RichText& text, const TextMeasures& measures) {
    return Flow(text, measures).Run();
}

}  // namespace Velmora
