/*
 * Collects table rows in one list per row type, upgrading them as they arrive, and removes, sorts
 * and finds them there.
 */
#include "data/database/row_store.h"

#include <algorithm>
#include <unordered_set>

namespace Velmora {

void RowStore::SetEntries(const DatabaseTable::Entries& added) {
    for (const auto& row : added) {
        if (auto* upgradable = dynamic_cast<IUpgradable*>(row.get())) upgradable->Upgrade();
        rows[&row->Descriptor()].push_back(row);
    }
}

void RowStore::RemoveEntries(const MessageDescriptor& type, std::span<const std::uint64_t> guids) {
    // A multiset, so a guid given once removes one row: from guids 2, 2, 3 a removal of {2, 99}
    // takes only the first 2.
    std::unordered_multiset<std::uint64_t> left(guids.begin(), guids.end());
    std::erase_if(rows[&type], [&](const auto& row) {
        const auto found = left.find(row->Guid());
        if (found == left.end()) return false;
        left.erase(found);
        return true;
    });
}

void RowStore::Sort() {
    for (auto& [type, list] : rows) {
        std::stable_sort(list.begin(), list.end(),
                         [](const auto& a, const auto& b) { return a->Guid() < b->Guid(); });
    }
}

const TableRows<IDatabaseEntry>& RowStore::Find(const MessageDescriptor& type) const {
    // Shared by all types without rows, so a reference can be returned and nothing is added.
    static const TableRows<IDatabaseEntry> none;
    const auto found = rows.find(&type);
    return found == rows.end() ? none : found->second;
}

}  // namespace Velmora
