/*
 * Copies, extends and exposes a table's rows without knowing their type, which the descriptor
 * supplies.
 */
#include "schema/tables/row_list.h"

namespace Velmora {

AnyRowList::AnyRowList(const AnyRowList& other) : type(other.type) {
    reserve(other.size());
    for (const auto& row : other.rows) {
        rows.emplace_back(static_cast<IDatabaseEntryGuid*>(row->Clone().release()));
    }
}

// Takes its argument by value, so the rows are already cloned or moved. The type is a reference
// and can't change, so both lists must have the same row type.
AnyRowList& AnyRowList::operator=(AnyRowList other) {
    rows = std::move(other.rows);
    return *this;
}

IDatabaseEntryGuid& AnyRowList::Add() {
    return *rows.emplace_back(static_cast<IDatabaseEntryGuid*>(type.create()));
}

// The field pointers must point to the AnyRowList itself, since the casts check nothing.
const ListAccess AnyRowList::access = {
    [](const void* field) { return static_cast<const AnyRowList*>(field)->size(); },
    [](const void* field, std::size_t index) -> const ProtocolMessage& {
        return *static_cast<const AnyRowList*>(field)->rows[index];
    },
    [](void* field) -> ProtocolMessage& { return static_cast<AnyRowList*>(field)->Add(); },
    [](void* field, std::size_t count) { static_cast<AnyRowList*>(field)->reserve(count); },
};

}  // namespace Velmora
