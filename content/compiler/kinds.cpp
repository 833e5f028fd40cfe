/*
 * Holds what the files say about kinds and expands a block titled with a kind and an id into a
 * Thing with its rows. Kinds::Read gathers kinds, value tables, links and the words they use, and
 * has to see every file before Expand is called. Expand joins the block with its kind's body, lets
 * SetWords fill a Scope from the id, the tables and the block, has AddRows resolve each row
 * against it, and ends with CheckRows. The accessors of Row and Thing at the top are how the
 * checks read the result.
 */
#include "content/compiler/kinds.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <limits>

#include "content/compiler/scope.h"
#include "content/compiler/step.h"
#include "content/compiler/when.h"
#include "core/text/upper_case.h"

namespace Velmora::Authoring {

std::string Row::Text(std::string_view field) const {
    return fields.TextOf(field);
}

double Row::Number(std::string_view field) const {
    // A field that is missing reads as 0, so callers can't tell it from a written 0.
    const Node* value = fields.Find(field);
    return value ? value->Number() : 0;
}

std::vector<double> Row::Numbers(std::string_view field) const {
    const Node* value = fields.Find(field);
    return value ? value->Numbers() : std::vector<double>{};
}

std::vector<std::string> Row::Texts(std::string_view field) const {
    std::vector<std::string> texts;
    if (const Node* value = fields.Find(field)) {
        for (const Node& item : value->items) texts.push_back(item.text);
    }
    return texts;
}

Place Row::PlaceOf(std::string_view field) const {
    const Node* value = fields.Find(field);
    // Without the field the place of the whole row is given, so a problem about something left out
    // still points somewhere useful.
    return value ? value->place : fields.place;
}

std::vector<const Row*> Thing::Rows(std::string_view type) const {
    std::vector<const Row*> found;
    for (const Row& row : rows) {
        // These pointers go into the thing's own rows, so they hold only as long as that vector
        // isn't changed.
        if (row.type == type) found.push_back(&row);
    }
    return found;
}

const Row* Thing::First(std::string_view type) const {
    const auto found = std::ranges::find(rows, type, &Row::type);
    return found == rows.end() ? nullptr : &*found;
}

static void CollectWords(const Node& node, std::set<std::string>& words) {
    const auto collect = [&](const std::string& text) {
        ForEachWord(text, [&](std::size_t start, std::size_t end) {
            // The sign in front of the word is left out: "$stars" is kept as "stars", the way it
            // is written as a key in a block.
            words.insert(text.substr(start + 1, end - start - 1));
        });
    };
    collect(node.text);
    for (const Node& item : node.items) CollectWords(item, words);
    for (const auto& [key, value] : node.entries) {
        collect(key);
        CollectWords(value, words);
    }
}

static std::pair<std::string, std::string> SplitTitle(const std::string& title) {
    // Only the first blank divides the title; later ones stay in the second part, and a title
    // without any has an empty one.
    const std::size_t blank = title.find(' ');
    if (blank == std::string::npos) return {title, ""};
    return {title.substr(0, blank), title.substr(blank + 1)};
}

void Kinds::Read(const Node& file, Problems& problems) {
    for (const auto& [title, body] : file.entries) {
        const auto [first, name] = SplitTitle(title);
        if (first == "kind") {
            const Node* base = body.Find("like");
            // The first kind of a name stays, and a second one is only reported.
            if (!kinds.emplace(name, Kind{body, base ? base->text : ""}).second)
                problems.push_back({body.place, "There is a kind \"" + name + "\" already"});
        } else if (first == "values") {
            // The name of the table becomes a word as well, since a block may pick its row by that
            // key.
            values[name] = body;
            words.insert(name);
        } else if (first == "links") {
            links.insert(links.end(), body.entries.begin(), body.entries.end());
        } else {
            // Other titles belong to things. Their words must not be collected, or a misspelt key
            // could make itself known.
            continue;
        }
        CollectWords(body, words);
    }
}

bool Kinds::Is(const std::string& kind, const std::string& base) const {
    // Climbs from the kind through its bases. A kind counts as itself, and an unknown base ends
    // the climb with false.
    for (std::string name = kind; !name.empty();) {
        if (name == base) return true;
        const auto found = kinds.find(name);
        if (found == kinds.end()) return false;
        name = found->second.base;
    }
    return false;
}

// What the second says counts; maps that stand in both are joined field by field.
static void Overlay(Node& under, const Node& over) {
    for (const auto& [key, value] : over.entries) {
        Node* known = under.Find(key);
        // Only one level is joined: {a: 1, b: 2} under {b: 3} gives {a: 1, b: 3}, while a map
        // inside such a field is replaced as a whole. Lists and texts are replaced too.
        if (known && known->shape == Node::Shape::Map && value.shape == Node::Shape::Map) {
            for (const auto& [field, text] : value.entries) known->Set(field, text);
            // Problems should point to the text that had the last word, not to the base.
            known->place = value.place;
        } else {
            under.Set(key, value);
        }
    }
}

Node Kinds::Body(const std::string& kind) const {
    const auto found = kinds.find(kind);
    // An unknown kind gives an empty body; Expand notices this by the missing "id".
    if (found == kinds.end()) return {};
    if (found->second.base.empty()) return found->second.own;
    // The base is built first and the kind's own entries are laid over it, so in a long chain the
    // nearest kind wins.
    Node body = Body(found->second.base);
    Overlay(body, found->second.own);
    return body;
}

static std::vector<std::string> Split(const std::string& text, char separator) {
    // There is always at least one part, and two separators in a row give an empty one, which
    // MatchId refuses unless it lies in the rest of a name.
    std::vector<std::string> parts(1);
    for (char c : text) {
        if (c == separator)
            parts.emplace_back();
        else
            parts.back() += c;
    }
    return parts;
}

// Reads the words of an id off a pattern such as "$city_House_$stars_$name"; false if it has another form.
static bool MatchId(const std::string& pattern, const std::string& id, const Place& place, Scope& scope) {
    const std::vector<std::string> wanted = Split(pattern, '_');
    const std::vector<std::string> given = Split(id, '_');
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        if (i >= given.size() || given[i].empty()) return false;
        // These two take all that is left of the id, underscores included. With the pattern above,
        // "Paris_House_2_Old_Mill" gives city "Paris", stars "2" and name "Old_Mill".
        if (wanted[i] == "$name" || wanted[i] == "$rest") {
            std::string rest = given[i];
            for (std::size_t j = i + 1; j < given.size(); ++j) rest += "_" + given[j];
            scope.Set(wanted[i].substr(1), Node::Text(rest, place));
            return true;
        }
        if (wanted[i][0] == '$')
            scope.Set(wanted[i].substr(1), Node::Text(given[i], place));
        else if (wanted[i] != given[i])
            return false;
    }
    // Without such a last word, parts of the id beyond the pattern make it a mismatch.
    return wanted.size() == given.size();
}

static bool IsRowType(const std::string& key) {
    // The case of the first letter alone tells rows from words: "NeedData" is a row type and
    // "city" is a word. The cast is needed because isupper isn't defined for negative chars.
    return std::isupper(static_cast<unsigned char>(key[0]));
}

// One row, or one for each entry of the list or map that "each" names.
static void AddRows(const std::string& type, const Node& node, Scope& scope, std::vector<Row>& rows) {
    if (node.shape == Node::Shape::List) {
        for (const Node& item : node.items) AddRows(type, item, scope, rows);
        return;
    }
    const auto add = [&](const Node& fields) {
        // Words are resolved first, so the two expansions see the final texts and not the
        // placeholders.
        Row row{type, scope.Resolve(fields)};
        ExpandStep(row);
        ExpandWhen(row);
        rows.push_back(std::move(row));
    };
    const Node* each = node.Find("each");
    if (!each) return add(node);

    Node fields = node;
    // "each" only steers the loop and must not end up as a field of the row.
    std::erase_if(fields.entries, [](const Entry& entry) { return entry.key == "each"; });
    Node list = scope.Resolve(*each);
    // A single text counts as a list of one, and an empty text gives no row at all.
    if (list.shape == Node::Shape::Text && !list.text.empty()) list = Node::List({list}, list.place);
    int index = 0;
    const auto addEach = [&](Node it, Node count) {
        fields.place = it.place;
        scope.Set("index", Node::Text(std::to_string(index++), it.place));
        scope.Set("count", std::move(count));
        // "it" is set last because it is moved away here, and the lines above still need its
        // place.
        scope.Set("it", std::move(it));
        add(fields);
    };
    for (const Node& item : list.items) addEach(item, {});
    // In a map the key is "it" and the value is "count": {Wood: 3, Stone: 5} gives Wood with 3 at
    // index 0 and Stone with 5 at index 1. Items of a list have an empty count.
    for (const auto& [key, value] : list.entries) addEach(Node::Text(key, value.place), value);
}

// The words of a thing. Its own come before those of the value tables, and these before its kind's.
void Kinds::SetWords(Scope& scope, const std::string& id, const Node& ofKind, const Node& block) const {
    const auto set = [&](const Node& node) {
        for (const auto& [key, value] : node.entries) {
            // Row types are no words, and "id" is skipped because the kind's entry holds the
            // pattern, not the id of the thing.
            if (!IsRowType(key) && key != "id") scope.Set(key, value);
        }
    };
    set(ofKind);
    // What is set later replaces what was set before, so the order of this method is what decides
    // which source wins.
    scope.Set("id", Node::Text(id, block.place));
    scope.Set("KEY", Node::Text(ToUpperAscii(id), block.place));

    const std::string& pattern = ofKind.Find("id")->text;
    if (!MatchId(pattern, id, block.place, scope))
        throw Problem{block.place, fmt::format("{} doesn't have the form {}", id, pattern)};

    for (const auto& [name, table] : values) {
        // The row is picked by the block itself or else by a word already in scope. If a table
        // "stars" has a row "2", an id that matched $stars with 2 picks it without a line in the
        // block. A table that nothing picks from is skipped.
        const Node* key = block.Find(name) ? block.Find(name) : scope.Find(name);
        if (!key) continue;
        const Node* row = table.Find(key->text);
        if (!row) {
            std::string known;
            for (const auto& entry : table.entries) known += (known.empty() ? "" : ", ") + entry.key;
            throw Problem{key->place, fmt::format("{}: \"{}\" is no {} ({})", id, key->text, name, known)};
        }
        for (const auto& [word, value] : row->entries) scope.Set(word, value);
    }
    set(block);
}

std::optional<Thing> Kinds::Expand(const std::string& title, const Node& block, Problems& problems) const
    try {
    const auto [kind, id] = SplitTitle(title);
    const Node ofKind = Body(kind);
    // SetWords reads the pattern without looking whether it is there, so this has to come first.
    if (!ofKind.Find("id")) throw Problem{block.place, "Nothing can be a \"" + kind + "\""};
    // Unknown keys are collected and not thrown, so one pass reports all of them and still expands
    // the thing.
    for (const auto& [key, value] : block.entries) {
        if (!IsRowType(key) && !words.contains(key) && !ofKind.Find(key))
            problems.push_back({value.place, fmt::format("{}: a {} knows no \"{}\"", id, kind, key)});
    }

    Scope scope(id, block.place);
    SetWords(scope, id, ofKind, block);
    Node body = ofKind;
    Overlay(body, block);

    // The flag is set only for a pattern that ends in "$name"; "$rest" reads the id in the same
    // way but leaves it false.
    Thing thing{kind, id, ofKind.Find("id")->text.ends_with("$name"), "", block.place, {}};
    if (const Node* conditions = body.Find("conditions")) thing.conditions = scope.Resolve(*conditions).text;
    for (const auto& [key, value] : body.entries) {
        if (IsRowType(key)) AddRows(key, value, scope, thing.rows);
    }
    for (Row& row : thing.rows) {
        // A row that names its own uniqueId keeps it; the others belong to this thing.
        if (!row.fields.Find("uniqueId")) row.fields.Set("uniqueId", Node::Text(id, row.fields.place));
    }
    // The kind's body is passed, not the joined one, or a row type that the block adds would count
    // as allowed. The thing is returned even if its rows are wrong.
    CheckRows(thing, ofKind, problems);
    return thing;
} catch (const Problem& problem) {
    problems.push_back(problem);
    return std::nullopt;
}

void Kinds::CheckRows(const Thing& thing, const Node& body, Problems& problems) const {
    std::map<std::string, std::string> wanted;  // how many rows of each type, as text: "1", "1-5", "1+"
    for (const auto& [key, value] : body.entries) {
        // A row type in the body is wanted exactly once unless "rows" says otherwise below.
        if (IsRowType(key)) wanted[key] = "1";
    }
    if (const Node* counts = body.Find("rows")) {
        for (const auto& [type, range] : counts->entries) wanted[type] = range.text;
    }
    std::map<std::string, int> found;
    for (const Row& row : thing.rows) ++found[row.type];
    for (const auto& [type, range] : wanted) {
        const std::size_t dash = range.find('-');
        // atoi stops at the first character that is no digit, so "1-5" gives 1 here and 5 after
        // the dash. "1+" has no upper limit, a plain "1" means exactly one, and "0-1" lets the row
        // be absent.
        const int least = std::atoi(range.c_str());
        const int most = range.ends_with('+')        ? std::numeric_limits<int>::max()
                         : dash == std::string::npos ? least
                                                     : std::atoi(range.c_str() + dash + 1);
        // Asking the map for a type without rows gives 0, so a missing row is caught here too.
        if (found[type] < least || found[type] > most) {
            problems.push_back({thing.place, fmt::format("{} has {} rows of {}, but a {} needs {}", thing.id,
                                                         found[type], type, thing.kind, range)});
        }
    }
    for (const Row& row : thing.rows) {
        // Types that neither the body nor "rows" mentions are reported once for each of their
        // rows.
        if (!wanted.contains(row.type)) {
            problems.push_back(
                {row.fields.place, fmt::format("{}: a {} has no {}", thing.id, thing.kind, row.type)});
        }
    }
}

}  // namespace Velmora::Authoring
