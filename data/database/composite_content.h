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
    CompositeContent(std::shared_ptr<const CompositeIdentifier> identifier, TableRow<IDatabaseEntry> root)
        : identifier(std::move(identifier)), uniqueId(root->UniqueIdT()), rows{std::move(root)} {}

    const CompositeIdentifier& Identifier() const { return *identifier; }
    const UniqueId& GetUniqueId() const { return uniqueId; }

    // The first row of a type, or none.
    template <class Row>
    TableRow<Row> Get() const {
        for (const auto& row : rows) {
            if (&row->Descriptor() == &Row::descriptor) return std::static_pointer_cast<const Row>(row);
        }
        return nullptr;
    }
    // All of them, in the order of their table.
    template <class Row>
    TableRows<Row> GetAll() const {
        TableRows<Row> found;
        for (const auto& row : rows) {
            if (&row->Descriptor() == &Row::descriptor) {
                found.push_back(std::static_pointer_cast<const Row>(row));
            }
        }
        return found;
    }

    const TableRows<IDatabaseEntry>& Rows() const { return rows; }  // the root row first
    void Add(TableRow<IDatabaseEntry> row) { rows.push_back(std::move(row)); }

private:
    const std::shared_ptr<const CompositeIdentifier> identifier;
    const UniqueId uniqueId;
    TableRows<IDatabaseEntry> rows;
};

}  // namespace Velmora
