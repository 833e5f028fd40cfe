/*
 * Reaches the rows of any table through its descriptor, without knowing the row type.
 */
#include "schema/tables/database_table.h"

#include "schema/tables/row_list.h"

namespace Velmora {

AnyRowList& DatabaseTable::List() {
    // Relies on the row list being the first field in the descriptor of a table.
    return *static_cast<AnyRowList*>(Descriptor().fields.front().In(*this));
}

std::size_t DatabaseTable::EntryCount() const {
    return const_cast<DatabaseTable*>(this)->List().size();
}

const MessageDescriptor& DatabaseTable::EntryType() const {
    return *Descriptor().row;
}

bool DatabaseTable::GetEntries(Entries& result) {
    result = List().rows;
    return !result.empty();
}

void DatabaseTable::StoreEntries(const Entries& entries) {
    // All rows are checked before any is stored, so a refused call leaves the table as it was.
    for (const auto& entry : entries) {
        if (!entry || &entry->Descriptor() != &EntryType()) {
            throw ArgumentError("The table can't hold a row of another type");
        }
    }
    List().rows = entries;
}

}  // namespace Velmora
