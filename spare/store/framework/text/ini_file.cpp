/*
 * Turns INI text into a list of sections in one pass, line by line, each pair going to the section
 * opened last. Lookups then walk the sections in order.
 */
#include "spare/store/framework/text/ini_file.h"

#include "data/packing/packed_text.h"
#include "engine/assets/assets.h"
#include "engine/assets/text_asset.h"

namespace Velmora {

IniFile IniFile::FromFile(std::string_view resourcePath) {
    return Parse(Application::Current().Get<Assets>().Get<TextAsset>(resourcePath)->text);
}

IniFile IniFile::Parse(std::string_view text) {
    IniFile file;
    while (!text.empty()) {
        const std::size_t length = std::min(text.find_first_of("\r\n"), text.size());
        std::string_view line = TrimBlanks(text.substr(0, length));
        // Takes the line and one end character. "\r\n" thus leaves an empty line in between, which
        // is skipped for want of a delimiter.
        text.remove_prefix(std::min(length + 1, text.size()));
        if (line.starts_with(';') || line.starts_with('#')) continue;

        if (line.starts_with('[') && line.ends_with(']')) {
            while (line.starts_with('[')) line.remove_prefix(1);
            while (line.ends_with(']')) line.remove_suffix(1);
            file.sections.push_back({.title = std::string(line)});
            continue;
        }
        // An equals sign wins over a colon even if it stands later: "a:b=c" has the key "a:b".
        const std::size_t delimiter = line.find('=') != line.npos ? line.find('=') : line.find(':');
        if (delimiter == line.npos) continue;
        // Pairs ahead of any heading go into a section without a title.
        if (file.sections.empty()) file.sections.emplace_back();
        const std::string key(TrimBlanks(line.substr(0, delimiter)));
        if (!file.sections.back()
                 .contentKeyValuePairs.emplace(key, TrimBlanks(line.substr(delimiter + 1)))
                 .second)
            throw KeyError("The key '" + key + "' stands twice in one section");
    }
    return file;
}

std::optional<std::string> IniFile::GetValue(std::string_view key) const {
    for (const IniSection& section : sections) {
        if (section.contentKeyValuePairs.contains(key)) return section.contentKeyValuePairs.at(key);
    }
    return std::nullopt;
}

}  // namespace Velmora
