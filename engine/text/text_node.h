#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/error.h"

namespace Velmora {

// Something in an authored text that can't be read. The message begins with file and line.
struct TextError : Error {
    using Error::Error;
};

// A piece of an authored text (scene, template, animation, table): a word, a list, or named entries in the
// order of the file. Every piece knows its place, so whoever finds a fault in it can point there.
class TextNode {
public:
    enum class Kind { Empty, Word, List, Entries };
    using Entry = std::pair<std::string, TextNode>;

    TextNode() = default;
    static TextNode Parse(const std::string& text, std::string_view fileName);
    static TextNode ParseJson(std::string_view text, std::string_view fileName);

    // For texts that code puts together. What comes from a file keeps its place there.
    static TextNode OfWord(std::string word);  // an empty one is an empty piece, as in a file
    static TextNode OfItems(std::vector<TextNode> items);
    static TextNode OfEntries(std::vector<Entry> entries);
    TextNode Named(std::string_view fileName) &&;  // for messages about the rest

    bool IsWord() const { return kind == Kind::Word; }
    bool IsList() const { return kind == Kind::List; }
    bool HasEntries() const { return kind == Kind::Entries; }
    bool IsEmpty() const { return kind == Kind::Empty; }

    // Each of these throws a TextError when the piece is of another kind. An empty piece counts as an empty
    // list, as no entries, and as an empty word.
    const std::string& Word() const;
    const std::vector<TextNode>& Items() const;
    const std::vector<Entry>& Entries() const;

    const TextNode* Find(std::string_view name) const;     // nullptr when there is no such entry
    const TextNode& Require(std::string_view name) const;  // throws instead
    std::string WordOr(std::string_view name, std::string_view otherwise) const;

    // A list as it is, or one thing that stands without its list.
    std::vector<TextNode> OneOrMany() const;
    // Throws when there is an entry of another name.
    void AllowEntries(std::initializer_list<std::string_view> names,
                      std::string_view complaint = "there is no '{0}' here") const;

    bool AsBool() const;
    double AsNumber() const;
    std::int64_t AsInteger() const;
    std::uint64_t AsUnsigned() const;
    double NumberIn(std::string_view word) const;  // for one that stands in a name or among other words

    // Throws "file:line: message".
    [[noreturn]] void Fail(std::string_view message) const;
    std::string Place() const;  // "file:line"
    int Line() const { return line; }

private:
    void SetFile(const std::shared_ptr<const std::string>& name);

    friend struct TextReader;
    friend class JsonReader;
    Kind kind = Kind::Empty;
    int line = 0;
    std::shared_ptr<const std::string> file;
    std::string word;
    std::vector<TextNode> items;
    std::vector<Entry> entries;
};

// A text as it stands in JSON, with its quotation marks.
std::string QuoteJson(std::string_view text);

}  // namespace Velmora
