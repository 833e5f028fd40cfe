#pragma once

#include <map>
#include <string>

#include "content/compiler/node.h"

namespace Velmora::Authoring {

// The words that a thing knows while its rows are written out: "$price" stands for the value of price.
class Scope {
public:
    Scope(std::string id, Place place) : id(std::move(id)), place(std::move(place)) {}

    void Set(const std::string& word, Node value) { words[word] = std::move(value); }
    const Node* Find(const std::string& word) const;

    // The node with all words replaced and all lists spelled out. Throws a Problem for an unknown word.
    Node Resolve(const Node& node) const;

private:
    Node ResolveText(const Node& node) const;
    Node Spell(Node node) const;

    std::string id;
    Place place;
    std::map<std::string, Node> words;
    mutable int depth = 0;
};

// Calls the function with each word that stands behind a "$" in the node.
template <class Function>
void ForEachWord(const std::string& text, const Function& function) {
    const auto letter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    for (std::size_t start = text.find('$'); start != std::string::npos; start = text.find('$', start + 1)) {
        std::size_t end = start + 1;
        while (end < text.size() && letter(text[end])) ++end;
        if (end > start + 1) function(start, end);
    }
}

}  // namespace Velmora::Authoring
