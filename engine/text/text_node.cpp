/*
 * Turns YAML into a tree of TextNodes and hands out typed values from it. Parse lets yaml-cpp load
 * the text, and TextReader copies kind, words, children and lines, so the tree doesn't need the
 * YAML nodes afterwards. Scalars stay words until AsBool, AsNumber or one of their kin is called,
 * so a wrong type shows only then. Faults found in a piece go through Fail, which puts its place
 * before the message and throws a TextError.
 */
#include "engine/text/text_node.h"

#include <yaml-cpp/yaml.h>

#include <charconv>

#include "engine/base/format.h"

namespace Velmora {

struct TextReader {
    // One string shared by all pieces of a text, so a piece copied out of the tree can still name
    // its file.
    std::shared_ptr<const std::string> file;

    TextNode Read(const YAML::Node& source, int parentLine) const {
        TextNode node;
        node.file = file;
        // yaml-cpp counts lines from 0 and gives -1 where it knows none. Then the line of the
        // piece around it has to do.
        node.line = source.Mark().line >= 0 ? source.Mark().line + 1 : parentLine;
        switch (source.Type()) {
            case YAML::NodeType::Scalar:
                node.kind = TextNode::Kind::Word;
                node.word = source.Scalar();
                break;
            case YAML::NodeType::Sequence:
                node.kind = TextNode::Kind::List;
                for (const auto& item : source) node.items.push_back(Read(item, node.line));
                break;
            case YAML::NodeType::Map:
                node.kind = TextNode::Kind::Entries;
                for (const auto& entry : source) ReadEntry(node, entry.first, entry.second);
                // Only after all entries are read, so that the map's own names win wherever "<<"
                // stands among them.
                TakeOver(node);
                break;
            // A name without a value comes here and stays Empty.
            default:
                break;
        }
        return node;
    }

    void ReadEntry(TextNode& node, const YAML::Node& name, const YAML::Node& value) const {
        TextNode read = Read(value, name.Mark().line + 1);
        // The name's line is the better place: a block that follows it begins one line later.
        read.line = name.Mark().line + 1;
        // The piece isn't in the node yet, so Find sees only earlier ones, and the message points
        // at the second of the two. Two "<<" in one map fail here as well.
        if (node.Find(name.Scalar())) read.Fail("'" + name.Scalar() + "' stands here twice");
        node.entries.emplace_back(name.Scalar(), std::move(read));
    }

    // "<<: *other" adds the entries of another piece that aren't named here.
    static void TakeOver(TextNode& node) {
        const auto other = std::ranges::find(node.entries, "<<", &TextNode::Entry::first);
        if (other == node.entries.end()) return;
        // A copy, because the erase below destroys the entry it comes from. Entries() throws if
        // "<<" stands before a word or a list.
        const std::vector<TextNode::Entry> taken = other->second.Entries();
        node.entries.erase(other);
        for (const TextNode::Entry& entry : taken) {
            // Own entries stay in front and the taken ones follow: with {a: 1, b: 2} taken over,
            // {b: 3} becomes {b: 3, a: 1}.
            if (!node.Find(entry.first)) node.entries.push_back(entry);
        }
    }
};

TextNode TextNode::Parse(const std::string& text, std::string_view fileName) {
    const TextReader reader{std::make_shared<const std::string>(fileName)};
    try {
        return reader.Read(YAML::Load(text), 1);
    } catch (const YAML::Exception& error) {
        throw TextError(std::string(fileName) + ":" + std::to_string(error.mark.line + 1) + ": " + error.msg);
    }
}

TextNode TextNode::OfWord(std::string word) {
    TextNode node;
    node.kind = word.empty() ? Kind::Empty : Kind::Word;
    node.word = std::move(word);
    return node;
}

TextNode TextNode::OfItems(std::vector<TextNode> items) {
    TextNode node;
    node.kind = Kind::List;
    node.items = std::move(items);
    return node;
}

TextNode TextNode::OfEntries(std::vector<Entry> entries) {
    TextNode node;
    node.kind = Kind::Entries;
    node.entries = std::move(entries);
    return node;
}

TextNode TextNode::Named(std::string_view fileName) && {
    SetFile(std::make_shared<const std::string>(fileName));
    return std::move(*this);
}

void TextNode::SetFile(const std::shared_ptr<const std::string>& name) {
    // A piece that has a file already keeps it, along with everything below it. This way parsed
    // pieces inside a tree built by code still point to their own text.
    if (file) return;
    file = name;
    for (TextNode& item : items) item.SetFile(name);
    for (auto& [entry, value] : entries) value.SetFile(name);
}

const std::string& TextNode::Word() const {
    if (kind != Kind::Word && kind != Kind::Empty) Fail("one value was expected here");
    return word;
}

const std::vector<TextNode>& TextNode::Items() const {
    if (kind != Kind::List && kind != Kind::Empty) Fail("a list was expected here");
    return items;
}

const std::vector<TextNode::Entry>& TextNode::Entries() const {
    if (kind != Kind::Entries && kind != Kind::Empty) Fail("named entries were expected here");
    return entries;
}

// Doesn't throw for a word or a list: these have no entries, so the answer is nullptr, and Require
// then reports the name as missing.
const TextNode* TextNode::Find(std::string_view name) const {
    for (const Entry& entry : entries) {
        if (entry.first == name) return &entry.second;
    }
    return nullptr;
}

const TextNode& TextNode::Require(std::string_view name) const {
    const TextNode* found = Find(name);
    if (!found) Fail("'" + std::string(name) + "' is missing");
    return *found;
}

std::string TextNode::WordOr(std::string_view name, std::string_view otherwise) const {
    const TextNode* found = Find(name);
    // An entry that is there but empty gives an empty word, not the substitute.
    return found ? found->Word() : std::string(otherwise);
}

std::vector<TextNode> TextNode::OneOrMany() const {
    // An empty piece gives no items. A word or a piece with entries becomes a list with a copy of
    // itself.
    return IsList() || IsEmpty() ? items : std::vector<TextNode>{*this};
}

void TextNode::AllowEntries(std::initializer_list<std::string_view> names, std::string_view complaint) const {
    for (const auto& [name, value] : Entries()) {
        // Fails on the entry's value, so the message names the line of the unwanted entry and not
        // the start of the block.
        if (std::find(names.begin(), names.end(), name) == names.end()) value.Fail(Format(complaint, name));
    }
}

bool TextNode::AsBool() const {
    // Word() checks the kind first; after that the field can be read directly. Case counts, so
    // "True" is refused, as is an empty piece.
    if (Word() == "true" || word == "yes" || word == "on") return true;
    if (word == "false" || word == "no" || word == "off") return false;
    Fail("'" + word + "' is neither true nor false");
}

namespace {

template <class Number>
Number ReadNumber(const TextNode& node, std::string_view word) {
    std::string_view digits = word;
    // std::from_chars accepts a minus but no plus, so "+5" needs this to be read as 5.
    if (digits.starts_with('+')) digits.remove_prefix(1);
    Number number{};
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // The whole word must be used up: "12px" stops at the p and fails, as does "2.5" read as an
    // integer. Empty words, numbers out of range and a minus before an unsigned one fail too.
    if (error != std::errc() || end != digits.data() + digits.size())
        node.Fail("'" + std::string(word) + "' is no number");
    return number;
}

}  // namespace

double TextNode::AsNumber() const {
    return ReadNumber<double>(*this, Word());
}
std::int64_t TextNode::AsInteger() const {
    return ReadNumber<std::int64_t>(*this, Word());
}
std::uint64_t TextNode::AsUnsigned() const {
    return ReadNumber<std::uint64_t>(*this, Word());
}

// The piece itself only lends its place to the message; its own word isn't looked at.
double TextNode::NumberIn(std::string_view word) const {
    return ReadNumber<double>(*this, word);
}

void TextNode::Fail(std::string_view message) const {
    throw TextError(Place() + ": " + std::string(message));
}

std::string TextNode::Place() const {
    // Pieces built by code without a name give "?:0".
    return (file ? *file : "?") + ":" + std::to_string(line);
}

}  // namespace Velmora
