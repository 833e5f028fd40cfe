#pragma once

#include "schema/tables/database_entry.h"
#include "schema/tables/row_list.h"

namespace Velmora {

// Base of all static tables.
class DatabaseTable : public ProtocolMessage {
public:
    using Entries = std::vector<std::shared_ptr<IDatabaseEntryGuid>>;

    std::size_t EntryCount() const;
    const MessageDescriptor& EntryType() const;  // of the rows, even if there are none

    // Replaces what the result holds by the table's own rows, in their order. False when there are none.
    bool GetEntries(Entries& result);

    // Replaces the table's rows by the given ones, which must be of its row type.
    void StoreEntries(const Entries& entries);

private:
    AnyRowList& List();
};

}  // namespace Velmora
