#pragma once

#include <span>
#include <unordered_map>

#include "data/database/composite_content.h"
#include "schema/tables/database_table.h"

namespace Velmora {

// The rows of all static tables, by type. Tables of one row type are one here.
class RowStore {
public:
    // Lets rows that can do so complete themselves.
    void SetEntries(const DatabaseTable::Entries& rows);
    // For each number the oldest row that has it.
    void RemoveEntries(const MessageDescriptor& type, std::span<const std::uint64_t> guids);
    void Sort();  // by their numbers, which is the order of the authored texts
    void Clear() { rows.clear(); }

    const TableRows<IDatabaseEntry>& Find(const MessageDescriptor& type) const;

private:
    std::unordered_map<const MessageDescriptor*, TableRows<IDatabaseEntry>> rows;
};

}  // namespace Velmora
