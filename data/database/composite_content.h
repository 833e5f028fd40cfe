#pragma once

#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "schema/tables/database_entry.h"

namespace Velmora {

class CompositeIdentifier;

// Rows of static tables, as the game holds them.
template <class Row>
using TableRow = std::shared_ptr<const Row>;
template <class Row>
using TableRows = std::vector<TableRow<Row>>;

// All that the tables say about one thing.
class CompositeContent {
public:
    struct TypedRow {
        const MessageDescriptor* type;
        TableRow<IDatabaseEntry> row;
    };

    CompositeContent(std::shared_ptr<const CompositeIdentifier> identifier, const MessageDescriptor& rootType,
                     TableRow<IDatabaseEntry> root);

    const CompositeIdentifier& Identifier() const { return *identifier; }
    const UniqueId& GetUniqueId() const { return uniqueId; }

    // The first row of a type, or none.
    template <class Row>
    TableRow<Row> Get() const {
        for (const auto& [type, row] : rows) {
            if (type == &Row::descriptor) return std::static_pointer_cast<const Row>(row);
        }
        return nullptr;
    }
    // All of them, in the order of their table.
    template <class Row>
    TableRows<Row> GetAll() const {
        TableRows<Row> found;
        for (const auto& [type, row] : rows) {
            if (type == &Row::descriptor) found.push_back(std::static_pointer_cast<const Row>(row));
        }
        return found;
    }
    // The same without the root row.
    template <class Row>
    TableRows<Row> GetAllJoined() const {
        TableRows<Row> found = GetAll<Row>();
        if (rows.front().type == &Row::descriptor) found.erase(found.begin());
        return found;
    }

    const std::vector<TypedRow>& Rows() const { return rows; }  // BasicInfos first
    void Add(const MessageDescriptor& type, TableRow<IDatabaseEntry> row) {
        rows.push_back({&type, std::move(row)});
    }

private:
    const std::shared_ptr<const CompositeIdentifier> identifier;
    const UniqueId uniqueId;
    std::vector<TypedRow> rows;
};

}  // namespace Velmora
