/*
 * Replaces the "$" words in a node with their values and writes tagged shorthand out as lists.
 * Resolve walks the tree, ResolveText puts in the words of one text, and Spell then expands the
 * tag. Values may hold words themselves, so ResolveText calls Resolve again for each word it
 * finds.
 */
#include "content/compiler/scope.h"

#include <fmt/format.h>

#include <cmath>

namespace Velmora::Authoring {

const Node* Scope::Find(const std::string& word) const {
    const auto found = words.find(word);
    return found == words.end() ? nullptr : &found->second;
}

Node Scope::Resolve(const Node& node) const {
    Node result = node;
    switch (node.shape) {
        case Node::Shape::Text:
            result = ResolveText(node);
            break;
        case Node::Shape::List:
            for (Node& item : result.items) item = Resolve(item);
            break;
        case Node::Shape::Map:
            for (auto& [key, value] : result.entries) {
                // Keys may hold words as well, as in "$coins: 1". A key has no place of its own,
                // so it borrows that of its value.
                key = ResolveText(Node::Text(key, value.place)).text;
                value = Resolve(value);
            }
            break;
    }
    // Spelling comes last, so the tag finds numbers where words stood.
    return Spell(std::move(result));
}

Node Scope::ResolveText(const Node& node) const {
    if (node.text.find('$') == std::string::npos) return node;
    // Depth counts the words being resolved within each other. A word whose value leads back to
    // itself would otherwise recurse without end.
    if (depth > 20) throw Problem{node.place, "\"" + node.text + "\" refers to itself"};

    Node result = node;
    result.text.clear();
    std::size_t copied = 0;
    bool whole = false;
    ForEachWord(node.text, [&](std::size_t start, std::size_t end) {
        const std::string word = node.text.substr(start + 1, end - start - 1);
        const Node* found = Find(word);
        if (!found) throw Problem{place, id + " needs a \"" + word + "\""};
        ++depth;
        Node value = Resolve(*found);
        --depth;
        // A word that makes up the whole text is replaced by the node itself, so it can bring in a
        // list or a map. The tag is carried over, which lets "!grow $price" work on the value of
        // price.
        if (start == 0 && end == node.text.size()) {
            whole = true;
            value.tag = node.tag;
            result = std::move(value);
            return;
        }
        result.text += node.text.substr(copied, start - copied) + value.text;
        // An error in a text made of several is best shown where the thing itself says something.
        if (value.place.file == place.file && value.place.line >= place.line) result.place = value.place;
        copied = end;
    });
    // The rest after the last word: a word ends at the first character that is no letter, so
    // "$KEY_HI" is the word KEY followed by "_HI".
    if (!whole) result.text += node.text.substr(copied);
    return result;
}

static std::string NumberText(double number) {
    if (number == std::floor(number)) return fmt::format("{}", static_cast<long long>(number));
    // Rounding to float hides the noise of binary fractions: 0.1 + 0.1 * 2 is written as 0.3, not
    // 0.30000000000000004.
    return fmt::format("{}", static_cast<float>(number));
}

Node Scope::Spell(Node node) const {
    if (node.tag.empty()) return node;
    const std::string tag = std::exchange(node.tag, {});
    std::vector<Node> items;
    const auto add = [&](const std::string& text) { items.push_back(Node::Text(text, node.place)); };

    if (tag == "cells") {
        for (char cell : node.text) add(std::string(1, cell));
        return Node::List(std::move(items), node.place);
    }

    const Node* count = Find("levels");
    const int levels = count ? static_cast<int>(Resolve(*count).Number()) : 0;
    if (levels < 1) throw Problem{node.place, "!" + tag + " needs to know the number of \"levels\""};
    if (tag == "grow" && node.IsNumber()) {  // a quarter of the first value more with every level
        // From 3000 this gives 3000, 3750, 4500 and so on, up to 9750 at level 10.
        for (int level = 1; level <= levels; ++level)
            add(NumberText(std::round(node.Number() * (3 + level) / 4)));
    } else if (tag == "steps" && node.items.size() == 2) {
        const std::vector<double> numbers = node.Numbers();
        for (int level = 0; level < levels; ++level) add(NumberText(numbers[0] + numbers[1] * level));
    } else {
        throw Problem{node.place, "Write !grow FIRST, !steps [FIRST, STEP] or !cells TEXT"};
    }
    return Node::List(std::move(items), node.place);
}

}  // namespace Velmora::Authoring
