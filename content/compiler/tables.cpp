/*
 * Turns rows of text into typed messages, gathers them by table and serializes each table for
 * loading. Add finds the table by row type, creates a message through its descriptor and has Fill
 * convert the fields; the Read overloads throw a Problem that Add collects. Containers then wraps
 * each table in an envelope together with its guids. MakeLiveTables compares two such sets of
 * containers and keeps what has changed.
 */
#include "content/compiler/tables.h"

#include <fmt/format.h>

#include <charconv>

#include "schema/core/proto_database_container.h"
#include "schema/message/base64.h"
#include "schema/message/descriptor.h"
#include "schema/message/values.h"
#include "schema/tables/database_table.h"

namespace Velmora::Authoring {

static std::string Join(const auto& named) {
    std::string names;
    for (const auto& each : named) names += (names.empty() ? "" : ", ") + std::string(each.name);
    return names;
}

// Parses into the field's own type, so a value out of its range is refused, and so is "2.5" for a
// whole number, because parsing stops at the point. Strings and flags have overloads of their own,
// which win over this template.
template <class Number>
static void Read(const Node& node, Number& number) {
    const char* end = node.text.data() + node.text.size();
    const auto result = std::from_chars(node.text.data(), end, number);
    if (node.shape != Node::Shape::Text || result.ec != std::errc() || result.ptr != end)
        throw Problem{node.place, "\"" + node.text + "\" is no number that fits here"};
}

static void Read(const Node& node, std::string& text) {
    if (node.shape != Node::Shape::Text) throw Problem{node.place, "Here stands a text"};
    text = node.text;
}

static void Read(const Node& node, bool& flag) {
    // A list or a map has an empty text, so it is refused here too.
    if (node.text != "true" && node.text != "false") throw Problem{node.place, "Write true or false"};
    flag = node.text == "true";
}

static void Fill(ProtocolMessage& row, const FieldDescriptor& field, const Node& node) {
    // The order of the cases matters: lists are handled before enumerations and plain values,
    // since the type describes the items of a list, not the list itself.
    if (field.type.kind == SchemaKind::Message || field.shape == FieldShape::Map) {
        throw Problem{node.place, fmt::format("\"{}\" can't be written in content files", field.name)};
    } else if (field.shape == FieldShape::List) {
        if (node.shape != Node::Shape::List)
            throw Problem{node.place, fmt::format("\"{}\" is a list", field.name)};
        Detail::WithList(field.type.kind, field.In(row), [&](auto& list) {
            for (const Node& item : node.items) Read(item, list.emplace_back());
        });
    } else if (const EnumDescriptor* names = field.type.enumeration) {
        // Enumerations are written by name and stored by number; an unknown name is answered with
        // all the valid ones.
        const auto* value = names->Find(node.text);
        if (!value)
            throw Problem{node.place, fmt::format("\"{}\" is none of {}", node.text, Join(names->values))};
        *static_cast<std::int32_t*>(field.In(row)) = value->number;
    } else {
        Detail::WithValue(field.type.kind, field.In(row), [&](auto& value) { Read(node, value); });
    }
}

Tables::Tables() {
    for (const MessageDescriptor* message : AllMessages()) {
        // Messages with a row type are tables. Several may share a row type, hence the list under
        // each name.
        if (message->row) tablesOfRow[std::string(message->row->Name())].push_back(message);
    }
}

// Conditions are listed by a pair of tables for each use; all other rows have one table.
const MessageDescriptor* Tables::TableFor(const std::string& row, const std::string& conditions) const {
    const auto found = tablesOfRow.find(row);
    if (found == tablesOfRow.end()) return nullptr;
    if (found->second.size() == 1) return found->second[0];
    for (const MessageDescriptor* table : found->second) {
        // The thing's use picks the table: with "Unlockability", the name must start with
        // "UnlockabilityCondition".
        if (table->Name().starts_with(conditions + "Condition")) return table;
    }
    return nullptr;
}

void Tables::Add(const Thing& thing, const Row& row, std::uint64_t guid, Problems& problems) {
    const MessageDescriptor* table = TableFor(row.type, thing.conditions);
    if (!table) {
        problems.push_back({row.fields.place, fmt::format("{}: no table takes a {}", thing.id, row.type)});
        return;
    }
    const std::shared_ptr<ProtocolMessage> message = table->row->New();
    for (const auto& [name, value] : row.fields.entries) {
        // Caught field by field, so one mistake doesn't hide those in the fields after it.
        try {
            const FieldDescriptor* field = table->row->Find(name);
            if (!field) {
                throw Problem{value.place, fmt::format("a {} has no \"{}\", only {}", row.type, name,
                                                       Join(table->row->fields))};
            }
            Fill(*message, *field, value);
        } catch (const Problem& problem) {
            problems.push_back({problem.place, thing.id + ": " + problem.text});
        }
    }
    // The row is kept even if some fields failed, so callers must look at the problems before they
    // use the tables. Its message must also be an IDatabaseEntryGuid, as the guid is set through
    // that interface.
    filled[table].push_back(std::dynamic_pointer_cast<IDatabaseEntryGuid>(message));
    filled[table].back()->SetGuid(guid);
}

std::map<std::string, std::string> Tables::Containers() const {
    std::map<std::string, std::string> containers;
    for (const auto& [type, rows] : filled) {
        const std::unique_ptr<ProtocolMessage> table = type->New();
        dynamic_cast<DatabaseTable&>(*table).StoreEntries(rows);

        ProtocolDatabaseEnvelope envelope;
        envelope.exportSource = "content/tables";
        envelope.innerMessage.emplace();
        envelope.innerMessage->type_url = "content/" + std::string(type->fullName);
        envelope.innerMessage->value = table->Serialize();
        // The guids stand in the same order as the rows.
        for (const auto& row : rows) envelope.entryGuids.push_back(row->Guid());
        containers[std::string(type->Name())] = envelope.Serialize();
    }
    return containers;
}

std::map<std::string, std::string> MakeLiveTables(const std::map<std::string, std::string>& containers,
                                                  const std::map<std::string, std::string>& shipped) {
    std::map<std::string, std::string> live;
    for (const auto& [name, container] : containers) {
        const auto old = shipped.find(name);
        // Equal bytes mean an unchanged table, which is left out.
        if (old != shipped.end() && old->second == container) continue;
        auto envelope = Parse<ProtocolDatabaseEnvelope>(container);
        if (old != shipped.end())
            envelope.removedEntries = Parse<ProtocolDatabaseEnvelope>(old->second).entryGuids;
        live[name] = ToBase64(envelope.Serialize());
    }
    for (const auto& [name, container] : shipped) {
        if (containers.contains(name)) continue;
        auto envelope = Parse<ProtocolDatabaseEnvelope>(container);  // it has lost its last row
        // The envelope keeps its type_url, so the table can still be told even without content.
        envelope.innerMessage->value.clear();
        // The exchange moves the guids over and leaves entryGuids empty: everything goes and
        // nothing comes.
        envelope.removedEntries = std::exchange(envelope.entryGuids, {});
        live[name] = ToBase64(envelope.Serialize());
    }
    return live;
}

}  // namespace Velmora::Authoring
