/*
 * Reads JSON into the same TextNode tree that YAML texts give, by way of nlohmann's SAX callbacks.
 * Open puts an object or array on the stack, Add places each value in whatever is on top, and
 * Close takes it off again. Numbers and truth values are kept as words, to be converted when
 * somebody asks. QuoteJson goes the other way, for a single string.
 */
#include <nlohmann/json.hpp>

#include "engine/text/text_node.h"

namespace Velmora {

// Builds pieces while the text is read, so that numbers keep all their digits.
class JsonReader : public nlohmann::json_sax<nlohmann::json> {
public:
    JsonReader(std::string_view fileName) : file(std::make_shared<const std::string>(fileName)) {}

    bool null() override { return Add(TextNode::Kind::Empty); }
    bool boolean(bool value) override { return AddWord(value ? "true" : "false"); }
    bool number_integer(std::int64_t value) override { return AddWord(std::to_string(value)); }
    bool number_unsigned(std::uint64_t value) override { return AddWord(std::to_string(value)); }
    // Takes the digits as written and not the double, so 0.10 stays "0.10".
    bool number_float(double, const std::string& digits) override { return AddWord(digits); }
    bool string(std::string& value) override { return AddWord(std::move(value)); }
    bool binary(binary_t&) override { return false; }

    bool start_object(std::size_t) override { return Open(TextNode::Kind::Entries); }
    bool start_array(std::size_t) override { return Open(TextNode::Kind::List); }
    // Adds the entry with an empty piece, which the next Add fills, as the parser reports a value
    // right after its key.
    bool key(std::string& name) override {
        open.back()->entries.emplace_back(std::move(name), TextNode());
        return true;
    }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }

    // Throws instead of answering false, since ParseJson doesn't look at what sax_parse returns.
    bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception& error) override {
        throw TextError(*file + ": " + error.what());
    }

    TextNode result;

private:
    // The target depends on the innermost open piece: a list gets a new item, an object has its
    // latest entry filled, and with nothing open it is the result itself.
    bool Add(TextNode::Kind kind, std::string word = {}) {
        last = &result;
        if (!open.empty() && open.back()->IsList()) last = &open.back()->items.emplace_back();
        if (!open.empty() && open.back()->HasEntries()) last = &open.back()->entries.back().second;
        last->kind = kind;
        last->word = std::move(word);
        last->file = file;
        // The callbacks bring no line, so every message names the first.
        last->line = 1;
        return true;
    }
    bool AddWord(std::string word) { return Add(TextNode::Kind::Word, std::move(word)); }
    bool Open(TextNode::Kind kind) {
        constexpr std::size_t deepest = 500;  // the text comes from the net, and whoever reads it goes down
        if (open.size() == deepest) throw TextError(*file + ": it is nested too deeply");
        Add(kind);
        open.push_back(last);
        return true;
    }
    bool Close() {
        open.pop_back();
        return true;
    }

    std::shared_ptr<const std::string> file;
    TextNode* last = nullptr;
    // A vector that grows may move its elements, which would leave the pointers to them dangling.
    std::vector<TextNode*> open;  // from the outside in; the lists above the innermost one don't grow
};

TextNode TextNode::ParseJson(std::string_view text, std::string_view fileName) {
    JsonReader reader(fileName);
    nlohmann::json::sax_parse(text, &reader);
    return std::move(reader.result);
}

std::string QuoteJson(std::string_view text) {
    // Bytes that aren't valid UTF-8 become the replacement character, where dump would otherwise
    // throw.
    return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace Velmora
