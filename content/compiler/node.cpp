/*
 * Parses YAML into a tree of nodes and gives the lookups and conversions that work on it. ReadNode
 * has yaml-cpp load the text, then Convert copies the result recursively, noting where each part
 * stands and merging "<<" maps on the way. Entries stay in a vector in the order of the text, so a
 * lookup is a linear search and the first of two equal keys wins.
 */
#include "content/compiler/node.h"

#include <yaml-cpp/yaml.h>

#include <algorithm>
#include <charconv>

namespace Velmora::Authoring {

Node Node::Text(std::string text, Place place) {
    Node node;
    node.text = std::move(text);
    node.place = std::move(place);
    return node;
}

Node Node::List(std::vector<Node> items, Place place) {
    Node node;
    node.shape = Shape::List;
    node.items = std::move(items);
    node.place = std::move(place);
    return node;
}

Node* Node::Find(std::string_view key) {
    const auto found =
        std::ranges::find(entries, key, [](const Entry& entry) { return std::string_view(entry.key); });
    return found == entries.end() ? nullptr : &found->value;
}

const Node* Node::Find(std::string_view key) const {
    // The cast just shares the search: the other overload changes nothing, and the pointer turns
    // const again on return.
    return const_cast<Node*>(this)->Find(key);
}

std::string Node::TextOf(std::string_view key) const {
    const Node* value = Find(key);
    return value ? value->text : "";
}

void Node::Set(const std::string& key, Node value) {
    // A known key keeps its position. A new one goes to the end, which may move the entries and
    // invalidate pointers from an earlier Find.
    if (Node* known = Find(key))
        *known = std::move(value);
    else
        entries.push_back({key, std::move(value)});
}

static bool ParseNumber(const std::string& text, double& number) {
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    // The number must fill the whole text: "1.5" passes, "1.5;-2" and "" do not.
    return !text.empty() && result.ec == std::errc() && result.ptr == end;
}

bool Node::IsNumber() const {
    double number;
    return shape == Shape::Text && ParseNumber(text, number);
}

double Node::Number() const {
    double number = 0;
    return shape == Shape::Text && ParseNumber(text, number) ? number : 0;
}

std::vector<double> Node::Numbers() const {
    std::vector<double> numbers;
    for (const Node& item : items) numbers.push_back(item.Number());
    return numbers;
}

// "<<: *other" adds the entries of another map that aren't named here.
static void TakeOver(Node& node) {
    const auto other = std::ranges::find(node.entries, "<<", &Entry::key);
    if (other == node.entries.end()) return;
    // Moved out first, since erasing "<<" destroys the node that holds these entries.
    const std::vector<Entry> taken = std::move(other->value.entries);
    node.entries.erase(other);
    for (const Entry& entry : taken) {
        if (!node.Find(entry.key)) node.entries.push_back(entry);
    }
}

static Node Convert(const YAML::Node& from, const std::string& file, Problems& problems) {
    Node node;
    node.place = {file, from.Mark().line + 1};
    // yaml-cpp reports "!" for a quoted scalar and "?" for a plain one; neither counts as a tag
    // here.
    if (from.Tag().size() > 1 && from.Tag()[0] == '!') node.tag = from.Tag().substr(1);
    if (from.IsScalar()) {
        node.text = from.Scalar();
    } else if (from.IsSequence()) {
        node.shape = Node::Shape::List;
        for (const YAML::Node& item : from) node.items.push_back(Convert(item, file, problems));
    } else if (from.IsMap()) {
        node.shape = Node::Shape::Map;
        for (const auto& entry : from) {
            const Place place{file, entry.first.Mark().line + 1};
            const std::string key = entry.first.Scalar();
            if (node.Find(key)) problems.push_back({place, "\"" + key + "\" stands here twice"});
            Node value = Convert(entry.second, file, problems);
            // The value counts as standing at its key, even if it begins further down or is an
            // alias, whose mark is that of its anchor.
            value.place.line = place.line;
            node.entries.push_back({key, std::move(value)});
        }
        TakeOver(node);
    }
    return node;
}

Node ReadNode(const std::string& file, const std::string& text, Problems& problems) {
    try {
        return Convert(YAML::Load(text), file, problems);
    } catch (const YAML::Exception& error) {
        problems.push_back({{file, error.mark.line + 1}, error.msg});
        return {};
    }
}

}  // namespace Velmora::Authoring
