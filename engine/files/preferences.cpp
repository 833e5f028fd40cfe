/*
 * Loads a text file into a map when constructed and writes the whole map back in Save. Save
 * escapes key and text, joins them with the type and puts a checksum in front; the constructor
 * takes the fields off in that order and unescapes them. Changes between the two live in memory
 * alone.
 */
#include "engine/files/preferences.h"

#include <charconv>

#include "engine/app/application.h"
#include "engine/base/format.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/base/string_hash.h"
#include "engine/files/folders.h"

namespace Velmora {

namespace {

// One line per value: the checksum of the rest, its type, the key and the value, with tabs between them. The id that
// the player logs in with is among them, and with a wrong letter in it he would be a new player.
std::string ChecksumOf(std::string_view line) {
    // Uses the lower 32 bits of the hash. Another hash or format would make the lines of existing
    // files count as damaged.
    return Format("{0:x8}", static_cast<std::uint32_t>(StableBytesHash(line)));
}

// Leaves no raw tab or line break in the text, so those can separate fields and lines. The
// backslash is doubled, or a backslash followed by n would come back as a line break.
std::string Escaped(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        switch (c) {
            case '\\':
                escaped += "\\\\";
                break;
            case '\t':
                escaped += "\\t";
                break;
            case '\n':
                escaped += "\\n";
                break;
            default:
                escaped += c;
        }
    }
    return escaped;
}

std::string Unescaped(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); i++) {
        // A backslash at the very end has nothing to escape and stays as it is.
        if (text[i] != '\\' || i + 1 == text.size()) {
            plain += text[i];
            continue;
        }
        const char c = text[++i];
        plain += c == 't' ? '\t' : c == 'n' ? '\n' : c;
    }
    return plain;
}

// Cuts the first field off the front of text: "a\tb" returns "a" and leaves "b". Without a
// separator it returns the whole and leaves nothing. The result points into the caller's
// characters, which must outlive it.
std::string_view TakeUntil(std::string_view& text, char separator) {
    const auto end = std::min(text.find(separator), text.size());
    const auto part = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    return part;
}

template <class Number>
bool ReadNumber(std::string_view text, Number& number) {
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars stops at the first character that doesn't fit without calling it an error, so
    // "12x" is refused by the test for the end.
    return read.ec == std::errc() && read.ptr == text.data() + text.size();
}

}  // namespace

Preferences::Preferences()
    : Preferences(Application::Current().Get<Folders>().persistentData / "Preferences.txt") {}

Preferences::Preferences(Path path) : file(std::move(path)) {
    if (!FileExists(file)) return;
    Guard("reading preferences", [&] {
        const std::string content = ReadFile(file);
        for (std::string_view rest = content; !rest.empty();) {
            std::string_view line = TakeUntil(rest, '\n');
            auto type = TakeUntil(line, '\t');
            if (type != "int" && type != "float" && type != "text") {  // older files have no checksums
                // The first field is then a checksum, and TakeUntil has removed it with its tab,
                // so line holds exactly what Save computed it from.
                if (type != ChecksumOf(line)) {
                    WriteLog(LogSeverity::Warning, "A damaged preference is left out");
                    continue;
                }
                type = TakeUntil(line, '\t');
            }
            const std::string key = Unescaped(TakeUntil(line, '\t'));
            int whole;
            float real;
            // A number that can't be read leaves its key absent. When a key comes twice, the later
            // line wins.
            if (type == "int" && ReadNumber(line, whole)) values[key] = whole;
            if (type == "float" && ReadNumber(line, real)) values[key] = real;
            if (type == "text") values[key] = Unescaped(line);
        }
    });
}

void Preferences::Save() const {
    std::string content;
    for (const auto& [key, value] : values) {
        std::string line;
        if (const auto* text = std::get_if<std::string>(&value)) {
            line = Format("text\t{0}\t{1}", Escaped(key), Escaped(*text));
        } else if (const auto* whole = std::get_if<int>(&value)) {
            line = Format("int\t{0}\t{1}", Escaped(key), *whole);
        } else {
            line = Format("float\t{0}\t{1:R}", Escaped(key), std::get<float>(value));
        }
        content += ChecksumOf(line) + "\t" + line + "\n";
    }
    Guard("keeping preferences", [&] {
        // WriteFile needs the folder to be there. A bare file name has no parent to create.
        if (file.has_parent_path()) CreateFolder(file.parent_path());
        WriteFile(file, content);
    });
}

}  // namespace Velmora
