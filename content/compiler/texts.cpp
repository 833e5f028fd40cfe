/*
 * Turns the YAML texts of the game's languages into JSON, a full and a minimal file for each, and
 * collects problems and gaps on the way. CompileTexts gathers the sources by the name of their
 * folder, checks English against the Book, then checks each language's own texts and lays them
 * over a copy of English. All English sources must be read before that, since English decides
 * which keys exist, which are minimal and which items and tags a translation keeps. Files are
 * returned even when there are problems, so the caller has to look at those.
 */
#include "content/compiler/texts.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "core/text/upper_case.h"
#include "engine/base/ordered_map.h"
#include "engine/base/text.h"

namespace Velmora::Authoring {

namespace {

struct Text {
    std::string text;
    Place place;
    bool minimal = false;  // needed before the full texts are loaded
};
using Language = OrderedMap<std::string, Text>;  // by key

// Both the folder names that are accepted and the languages that are written, in this order. One
// without sources still gets its files, filled with English.
const std::vector<std::string> languages = {"English", "French",     "German",
                                            "Italian", "Portuguese", "Spanish"};

// A text taken apart into what a translation has to keep and what it has to replace.
struct Pieces {
    // Multisets count repeats but not order: a translation may put "{1}" before "{0}", but may not
    // drop one of two "{0}".
    std::multiset<std::string> items;  // "{0}"
    std::multiset<std::string> tags;   // "<sprite=Coin>", "</s>"
    bool hasWords = false;
};

Pieces PiecesOf(const std::string& text) {
    Pieces pieces;
    std::size_t afterMarkup = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '{' || text[i] == '<') {
            const bool isItem = text[i] == '{';
            // Without a closing mark the piece runs to the end of the text, since substr cuts off
            // what goes beyond it.
            const std::size_t end = std::min(text.find(isItem ? '}' : '>', i), text.size());
            (isItem ? pieces.items : pieces.tags).insert(text.substr(i, end + 1 - i));
            // The loop goes on inside the markup, so "<sprite={1}>" gives a tag and also the item
            // "{1}". The maximum keeps the end of the outer tag; otherwise letters behind an inner
            // item would count as words.
            afterMarkup = std::max(afterMarkup, end);
        } else if (i >= afterMarkup && std::isalpha(static_cast<unsigned char>(text[i]))) {
            pieces.hasWords = true;
        }
    }
    return pieces;
}

// No line may begin with the "?" of a French question or the "%" of a German number, or with the amount that
// belongs to a picture. Translators type plain spaces there, since the other kind can't be seen in a file.
std::string WithHardSpaces(std::string text) {
    constexpr std::string_view HardSpace = "\u00A0";
    for (const std::string_view pair : {" ?", " !", " :", " ;", " %", " …", " »", "« ", "> {"}) {
        // Only the space of the pair is replaced: byte 0 of " ?", 1 of "> {", 2 of "« ", as "«"
        // takes two bytes. The pair no longer matches afterwards, so searching on from the same
        // place comes to an end.
        for (std::size_t at = text.find(pair); at != text.npos; at = text.find(pair, at))
            text.replace(at + pair.find(' '), 1, HardSpace);
    }
    return text;
}

// A text stands under its key, or under the thing that it belongs to: a name, a name and a description, or a
// list of all its texts.
void Read(const Node& file, Language& language, Problems& problems) {
    const bool minimal = file.place.file.ends_with("minimal.yaml");
    const auto add = [&](const std::string& key, const Node& text) {
        if (language.contains(key)) problems.push_back({text.place, "There is a text " + key + " already"});
        // A second text under a key is reported and still replaces the first, even if it comes
        // from another file of the language.
        language[key] = {text.text, text.place, minimal};
    };
    for (const auto& [title, node] : file.entries) {
        const std::string key = ToUpperAscii(title);
        // A title without small letters, such as OFF, is a key itself. Lamp_Red is taken for a
        // thing and gives keys that begin with LAMP_RED_.
        if (key == title) {
            add(key, node);
            continue;
        }
        if (node.shape == Node::Shape::Map) {
            for (const auto& [part, text] : node.entries) add(key + "_" + ToUpperAscii(part), text);
            continue;
        }
        const bool described = node.shape == Node::Shape::List && node.items.size() == 2;
        add(key + "_NAME", described ? node.items[0] : node);
        // The empty description makes the key exist, so a row that refers to it passes CheckTexts.
        add(key + "_DESC", described ? node.items[1] : Node::Text("", node.place));
    }
}

void CheckThings(const Node& file, const Book& book, Problems& problems) {
    for (const auto& [title, node] : file.entries) {
        if (ToUpperAscii(title) != title && !book.Find(title))
            problems.push_back({node.place, "There is no thing \"" + title + "\""});
    }
}

// Markup is looked at too, and a character is told as often as it occurs.
void CheckLetters(const Language& language, const HasLetter& hasLetter, Problems& problems) {
    for (const auto& [key, text] : language) {
        for (std::string_view rest = text.text; !rest.empty();) {
            const char32_t letter = TakeCharacter(rest);
            if (letter == '\n' || hasLetter(letter)) continue;
            problems.push_back({text.place, fmt::format("The fonts lack the character U+{:04X} of {}",
                                                        static_cast<std::uint32_t>(letter), key)});
        }
    }
}

void CheckTexts(const Book& book, const Language& english, Problems& problems) {
    const auto check = [&](const std::string& key, const Place& place) {
        if (!key.empty() && !english.contains(key)) problems.push_back({place, "There is no text " + key});
    };
    for (const Thing& thing : book.things) {
        // A value counts as a key if it begins with the thing's own id in capitals. For Lamp_Red,
        // LAMP_RED_HINT is looked up, while the key of another thing is passed over.
        const std::string own = ToUpperAscii(thing.id) + "_";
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

// Languages part the thousands with a comma, a point or a space.
std::set<double> NumbersOf(const std::string& text) {
    // The grouped form stands first, so "50.000" is one number; "50,0000" doesn't fit it and falls
    // back to plain digits, 50 and 0. The separators are alternatives and no character class,
    // because the expression works on bytes and a hard space takes several.
    static const std::regex number("[0-9]{1,3}((,|\\.| |\u00A0|\u202F)[0-9]{3})+(?![0-9])|[0-9]+"),
        separator("[^0-9]+");
    std::set<double> numbers;
    for (std::sregex_iterator found(text.begin(), text.end(), number), end; found != end; ++found)
        numbers.insert(std::stod(std::regex_replace(found->str(), separator, "")));
    return numbers;
}

// The figures of a goal stand in its text once more, written by hand.
void CheckGoals(const Book& book, const Language& language, Problems& problems) {
    for (const Thing& thing : book.things) {
        for (const Row* goal : thing.Rows("MissionObjectiveInfos")) {
            const auto text = language.find(goal->Text("description"));
            if (text == language.end() || text->second.text.empty()) continue;
            std::vector<double> wanted = goal->Numbers("targetValue");
            wanted.push_back(goal->Number("repeatCount"));
            // The amount is what the text has to name, unless it is at most 1. With targets 2 and
            // 10 and a count of 1 it is 2, so the 10 may be left out. The count was added last, so
            // the list isn't empty even without targets.
            const double amount = std::max(wanted.front(), wanted.back());

            const std::set<double> named = NumbersOf(text->second.text);
            const bool isWanted = std::ranges::all_of(
                named, [&](double number) { return std::ranges::count(wanted, number) > 0; });
            if (isWanted && (amount <= 1 || named.contains(amount))) continue;
            problems.push_back(
                {text->second.place, fmt::format("{} has other numbers than its goal in {}", text->first,
                                                 goal->PlaceOf("targetVerb").ToString())});
        }
    }
}

std::string File(const Language& language, bool minimal) {
    // A plain json value would be written as null, not as [], if no text is taken.
    nlohmann::ordered_json texts = nlohmann::ordered_json::array();
    for (const auto& [key, text] : language) {
        // Hard spaces are put in only here, so the checks above see the text as it was typed.
        if (text.minimal || !minimal) texts.push_back({{"k", key}, {"v", WithHardSpaces(text.text)}});
    }
    return nlohmann::ordered_json{{"kvps", texts}}.dump(0);
}

// English with the texts of the language in its places.
Language Translate(const Language& english, const std::string& name, const Language& language,
                   CompiledTexts& result) {
    // The copy keeps the places and minimal marks of English; only the words are replaced below. A
    // text with other items or tags is reported and stays English.
    Language complete = english;
    for (const auto& [key, text] : language) {
        if (!english.contains(key)) {
            if (!text.text.empty()) result.gaps.push_back({text.place, "English has no " + key});
            continue;
        }
        const Pieces wanted = PiecesOf(english.at(key).text), found = PiecesOf(text.text);
        if (found.items != wanted.items)
            result.problems.push_back({text.place, key + " has other {items} than in English"});
        else if (found.tags != wanted.tags)
            result.problems.push_back({text.place, key + " has other <tags> than in English"});
        else if (!text.text.empty())
            complete[key].text = text.text;
    }
    for (const auto& [key, text] : english) {
        const bool isTranslated = language.contains(key) && !language.at(key).text.empty();
        // A text such as "{0}" has nothing to translate and leaves no gap.
        if (!isTranslated && PiecesOf(text.text).hasWords)
            result.gaps.push_back({text.place, name + " has no " + key});
    }
    return complete;
}

}  // namespace

CompiledTexts CompileTexts(const Sources& texts, const Book& book, const HasLetter& hasLetter) {
    CompiledTexts result;
    std::map<std::string, Language> byName;
    for (const auto& [file, text] : texts) {
        const std::string name = std::filesystem::path(file).parent_path().filename().string();
        const Node node = ReadNode(file, text, result.problems);
        if (std::ranges::find(languages, name) == languages.end())
            result.problems.push_back({node.place, "The game doesn't speak \"" + name + "\""});
        // A translation under an unknown thing is told by Translate instead, as a gap of English.
        if (name == "English") CheckThings(node, book, result.problems);
        Read(node, byName[name], result.problems);
    }
    // The reference stays valid while byName[name] adds languages below, since a std::map doesn't
    // move its elements.
    const Language& english = byName["English"];
    CheckTexts(book, english, result.problems);

    for (const std::string& name : languages) {
        // These checks see the language before English fills its holes, so a mistake in English is
        // told once and not again for each language.
        CheckLetters(byName[name], hasLetter, result.problems);
        CheckGoals(book, byName[name], result.problems);
        const Language complete =
            name == "English" ? english : Translate(english, name, byName[name], result);
        result.files["Full/" + name] = File(complete, false);
        result.files["Minimal/" + name] = File(complete, true);
    }
    return result;
}

}  // namespace Velmora::Authoring
