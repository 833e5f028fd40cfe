#include "content/compiler/texts.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/base/ordered_map.h"

namespace Velmora::Authoring {

namespace {

struct Text {
    std::string text;
    Place place;
    bool minimal = false;  // needed before the full texts are loaded
};
using Language = OrderedMap<std::string, Text>;  // by key

const std::vector<std::string> languages = {"English", "French",     "German",
                                            "Italian", "Portuguese", "Spanish"};

std::string Upper(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::toupper(c); });
    return text;
}

// The numbers of the items in a text with places to fill in, such as "{0} of {1}".
std::set<std::string> Items(const std::string& text) {
    std::set<std::string> items;
    for (std::size_t start = text.find('{'); start != text.npos; start = text.find('{', start + 1))
        items.insert(text.substr(start, text.find_first_of(":}", start) - start));
    return items;
}

// A text stands under its key, or under the thing that it belongs to: a name, a name and a description, or a
// list of all its texts.
void Read(const Node& file, const Book& book, Language& language, Problems& problems) {
    const bool minimal = file.place.file.ends_with("minimal.yaml");
    const auto add = [&](const std::string& key, const Node& text) {
        if (language.contains(key)) problems.push_back({text.place, "There is a text " + key + " already"});
        language[key] = {text.text, text.place, minimal};
    };
    for (const auto& [title, node] : file.entries) {
        const std::string key = Upper(title);
        if (key == title) {
            add(key, node);
            continue;
        }
        if (!book.Find(title)) problems.push_back({node.place, "There is no thing \"" + title + "\""});
        if (node.shape == Node::Shape::Map) {
            for (const auto& [part, text] : node.entries) add(key + "_" + Upper(part), text);
            continue;
        }
        const bool described = node.shape == Node::Shape::List && node.items.size() == 2;
        add(key + "_NAME", described ? node.items[0] : node);
        add(key + "_DESC", described ? node.items[1] : Node::Text("", node.place));
    }
}

void CheckTexts(const Book& book, const Language& english, Problems& problems) {
    const auto check = [&](const std::string& key, const Place& place) {
        if (!key.empty() && !english.contains(key)) problems.push_back({place, "There is no text " + key});
    };
    for (const Thing& thing : book.things) {
        const std::string own = Upper(thing.id) + "_";
        for (const Row& row : thing.rows) {
            for (const auto& [field, value] : row.fields.entries) {
                if (value.text.starts_with(own)) check(value.text, value.place);
            }
            // The condition of a token names a thing in place of a text.
            if (row.type == "ConditionInfo" && thing.conditions == "Unlockability" &&
                !book.Find(row.Text("description")))
                check(row.Text("description"), row.fields.place);
        }
    }
}

std::string File(const Language& language, bool minimal) {
    nlohmann::ordered_json texts = nlohmann::ordered_json::array();
    for (const auto& [key, text] : language) {
        if (text.minimal || !minimal) texts.push_back({{"k", key}, {"v", text.text}});
    }
    return nlohmann::ordered_json{{"kvps", texts}}.dump(0);
}

}  // namespace

CompiledTexts CompileTexts(const Sources& texts, const Book& book) {
    CompiledTexts result;
    std::map<std::string, Language> byName;
    for (const auto& [file, text] : texts) {
        const std::string name = std::filesystem::path(file).parent_path().filename().string();
        const Node node = ReadNode(file, text, result.problems);
        if (std::ranges::find(languages, name) == languages.end())
            result.problems.push_back({node.place, "The game doesn't speak \"" + name + "\""});
        Read(node, book, byName[name], result.problems);
    }
    const Language& english = byName["English"];
    CheckTexts(book, english, result.problems);

    for (const std::string& name : languages) {
        Language complete = english;
        for (const auto& [key, text] : byName[name]) {
            if (!english.contains(key)) {
                result.problems.push_back({text.place, "English has no " + key});
            } else if (Items(text.text) != Items(english.at(key).text)) {
                result.problems.push_back({text.place, key + " has other {items} than in English"});
            } else {
                complete[key].text = text.text;
            }
        }
        result.files["Full/" + name] = File(complete, false);
        result.files["Minimal/" + name] = File(complete, true);
    }
    return result;
}

}  // namespace Velmora::Authoring
