#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "content/compiler/node.h"

namespace Velmora::Authoring {

class Scope;

// A row on its way into a table: the type of the row and its fields, still as text.
struct Row {
    std::string type;
    Node fields;

    std::string Text(std::string_view field) const;
    double Number(std::string_view field) const;
    std::vector<double> Numbers(std::string_view field) const;
    std::vector<std::string> Texts(std::string_view field) const;
    Place PlaceOf(std::string_view field) const;  // of the row, if it hasn't the field
};

// A thing of the game: one block of the text, and all the rows that it stands for.
struct Thing {
    std::string kind;
    std::string id;
    bool named = false;      // its kind wants a name in the id, not just tags
    std::string conditions;  // whose tables take its conditions: "Unlockability", "Availability" ...
    Place place;
    std::vector<Row> rows;

    std::vector<const Row*> Rows(std::string_view type) const;
    const Row* First(std::string_view type) const;
};

// The kinds of things, as the content files describe them: what an id looks like, which rows belong to a
// thing, and what stands in them. docs/content.md tells how they are written.
class Kinds {
public:
    // Takes what defines kinds and values out of a file; the rest are things.
    void Read(const Node& file, Problems& problems);

    // The rows of a thing, or nothing if it is too faulty to go on with.
    std::optional<Thing> Expand(const std::string& title, const Node& block, Problems& problems) const;

    bool Is(const std::string& kind, const std::string& base) const;

    // Which things or rows a field may name: "NeedData.needUniqueId" and "need".
    const std::vector<Entry>& Links() const { return links; }

private:
    struct Kind {
        Node own;
        std::string base;
    };

    void SetWords(Scope& scope, const std::string& id, const Node& ofKind, const Node& block) const;
    Node Body(const std::string& kind) const;  // with what it has from its base
    void CheckRows(const Thing& thing, const Node& body, Problems& problems) const;

    std::map<std::string, Kind> kinds;
    std::map<std::string, Node> values;
    std::vector<Entry> links;
    std::set<std::string> words;  // all that stand behind a "$" somewhere
};

}  // namespace Velmora::Authoring
