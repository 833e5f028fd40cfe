/*
 * Takes a string apart in one pass from front to back: a Reader either consumes a tag, which
 * changes its current format, or takes one character, which becomes a letter. Letters hold an
 * index into the formats, so neighbours with the same look share one entry. Open tags are kept in
 * a list with the format that stood before each, from which an ending tag restores its own part.
 * Links and sprites are stored in lists as well, and formats refer to them by index.
 */
#include "engine/ui/rich_text.h"

#include <charconv>

#include "engine/app/application.h"
#include "engine/base/text.h"
#include "engine/ui/label_style.h"
#include "engine/ui/sprites.h"

namespace Velmora {

namespace {

constexpr char32_t SpriteCharacter = 0xFFFC;

// Writes to the format only once the whole word has been read as a number above 0, so a refused
// tag leaves no trace. "80%" gives a share of 0.8 and 0 units, "30" a share of 1 and 30 units;
// each form clears the other.
bool ReadSize(std::string_view word, RichText::Format& format) {
    const bool isShare = word.ends_with('%');
    if (isShare) word.remove_suffix(1);
    float number = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    if (error != std::errc() || end != word.data() + word.size() || !(number > 0)) return false;
    format.sizeShare = isShare ? number / 100 : 1;
    format.sizeInUnits = isShare ? 0 : number;
    return true;
}

std::string_view WithoutQuotes(std::string_view word) {
    if (word.size() >= 2 && word.front() == word.back() && (word.front() == '"' || word.front() == '\''))
        return word.substr(1, word.size() - 2);
    return word;
}

class Reader {
public:
    // The default format goes in first, so letters before any tag have index 0 to refer to.
    explicit Reader(RichText& result) : result(result) { result.formats.emplace_back(); }

    void Read(std::string_view text, bool readsTags) {
        while (!text.empty()) {
            if (readsTags && text.front() == '<') {
                // Without a '>' or with a tag that ReadTag refuses, just the '<' is taken as a
                // letter and reading goes on right behind it. In "1 < 2 <s>" the first try covers
                // " 2 <s" and fails, and the later <s> still gets its turn.
                const auto end = text.find('>');
                if (end != std::string_view::npos && ReadTag(text.substr(1, end - 1))) {
                    text.remove_prefix(end + 1);
                    continue;
                }
            }
            const char32_t character = TakeCharacter(text);
            // Leaves "\r\n" as the single letter '\n'.
            if (character != U'\r') result.letters.push_back({character, Current()});
        }
    }

private:
    struct Open {
        std::string name;
        RichText::Format before;
    };

    int Current() {
        // A format is stored only when a letter needs it: "<s><nobr>a" adds one entry for both
        // tags, and tags with no letter after them add none.
        if (isChanged) result.formats.push_back(format);
        isChanged = false;
        return static_cast<int>(result.formats.size()) - 1;
    }

    // An ending tag undoes the latest of its kind and leaves the others as they are.
    bool Close(std::string_view name) {
        const auto found =
            std::find_if(open.rbegin(), open.rend(), [&](const Open& o) { return o.name == name; });
        // An ending tag with nothing to end is swallowed if its kind is known, and otherwise shown
        // as text.
        if (found == open.rend())
            return name == "color" || name == "size" || name == "s" || name == "material" || name == "link" ||
                   name == "nobr";
        // Only the fields of this kind go back: in "<size=30><s>a</size>b" the b has its old size
        // and is still struck through. This refers into the list of open tags, so the entry must
        // be erased after its last use.
        const RichText::Format& before = found->before;
        if (name == "color") format.color = before.color;
        if (name == "size") {
            format.sizeShare = before.sizeShare;
            format.sizeInUnits = before.sizeInUnits;
        }
        if (name == "s") format.isStruck = before.isStruck;
        if (name == "material") format.style = before.style;
        if (name == "link") format.link = before.link;
        if (name == "nobr") format.staysTogether = before.staysTogether;
        // The base of a reverse iterator lies one element further on, hence the step before
        // converting.
        open.erase(std::next(found).base());
        isChanged = true;
        return true;
    }

    bool ReadTag(std::string_view tag) {
        if (tag.starts_with('/')) return Close(tag.substr(1));
        if (tag.starts_with("sprite")) return ReadSprite(tag.substr(6));
        const auto equals = tag.find('=');
        std::string_view name = tag.substr(0, equals);
        const std::string_view value =
            equals == std::string_view::npos ? std::string_view() : WithoutQuotes(tag.substr(equals + 1));
        const RichText::Format before = format;
        // For <color=...> the value is parsed, for any other tag the whole of it, which is how
        // <#FF8800> is found. It is then filed under "color", so that </color> ends both forms.
        const std::optional<Color> color = ParseColor(name == "color" ? value : tag);
        if (color) {
            name = "color";
            format.color = color;
        } else if (name == "size" && ReadSize(value, format)) {
        } else if (tag == "s") {
            format.isStruck = true;
        } else if (tag == "nobr") {
            format.staysTogether = true;
        } else if (name == "link" && !value.empty()) {
            // The index that the next line fills. Two links with the same value get two entries.
            format.link = static_cast<int>(result.links.size());
            result.links.emplace_back(value);
        } else if (name == "material" && !value.empty()) {
            format.style = Application::Current().Get<LabelStyles>().Find(value);
        } else {
            return false;
        }
        open.push_back({std::string(name), before});
        isChanged = true;
        return true;
    }

    // What follows "sprite": ="Coin", or ="Icons" name="Coin", where only the name counts.
    bool ReadSprite(std::string_view rest) {
        const auto named = rest.find("name=");
        const std::string_view name = named != std::string_view::npos ? rest.substr(named + 5)
                                      : rest.starts_with('=')         ? rest.substr(1)
                                                                      : std::string_view();
        if (name.empty()) return false;
        result.sprites.push_back(FindSprite(WithoutQuotes(name)));
        const RichText::Format before = format;
        format.sprite = static_cast<int>(result.sprites.size()) - 1;
        isChanged = true;
        // A picture is one letter with a format to itself. Marking the change again makes the next
        // letter store the old look anew: a letter, a sprite and a letter use formats 0, 1 and 2.
        result.letters.push_back({SpriteCharacter, Current()});
        format = before;
        isChanged = true;
        return true;
    }

    RichText& result;
    RichText::Format format;
    std::vector<Open> open;
    bool isChanged = false;
};

}  // namespace

RichText::RichText(std::string_view text, bool readsTags) {
    Reader(*this).Read(text, readsTags);
}

// Pictures use up the count though they add nothing: of a letter, a picture and a letter, a count
// of 2 gives the first letter alone. Zero or less gives an empty text.
std::string RichText::Plain(int count) const {
    std::string text;
    for (const Letter& letter : letters) {
        if (count-- <= 0) break;
        if (letter.character != SpriteCharacter) AppendCharacter(text, letter.character);
    }
    return text;
}

}  // namespace Velmora
