#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Velmora::Authoring {

struct Place {
    std::string file;
    int line = 0;

    std::string ToString() const { return file + ":" + std::to_string(line); }
};

struct Problem {
    Place place;
    std::string text;

    std::string ToString() const { return place.ToString() + ": " + text; }
};
using Problems = std::vector<Problem>;

struct Entry;

// A piece of a content file: a text, a list or a map. It knows the line on which it stands, and so does
// every copy of it.
struct Node {
    enum class Shape { Text, List, Map };

    Shape shape = Shape::Text;
    std::string text;
    std::string tag;  // "grow" for a value written as !grow
    std::vector<Node> items;
    std::vector<Entry> entries;
    Place place;

    static Node Text(std::string text, Place place);
    static Node List(std::vector<Node> items, Place place);

    const Node* Find(std::string_view key) const;
    Node* Find(std::string_view key);
    std::string TextOf(std::string_view key) const;  // empty without the key
    void Set(const std::string& key, Node value);

    bool IsNumber() const;
    double Number() const;  // 0 for anything else
    std::vector<double> Numbers() const;
};

struct Entry {
    std::string key;
    Node value;
};

// Reads the text of a file. What isn't good YAML becomes a problem.
Node ReadNode(const std::string& file, const std::string& text, Problems& problems);

}  // namespace Velmora::Authoring
