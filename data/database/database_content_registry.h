#pragma once

#include <deque>
#include <unordered_map>

#include "data/database/composite_identifier.h"
#include "data/database/row_store.h"
#include "data/database/sorted_content.h"

namespace Velmora {

// Joins rows into contents and publishes them, a little in each frame.
class DatabaseContentRegistry {
public:
    using Identifiers = std::vector<std::shared_ptr<const CompositeIdentifier>>;

    // Begins anew, also while a rebuild is under way.
    void StartRebuild(const Identifiers& identifiers);
    // One frame's share of the work. True when everything is published.
    bool RefreshContentRebuild(const RowStore& rows, SortedContent& published);
    void Clear();

private:
    // The rows of a type, found by their ids.
    struct RowIndex {
        const TableRows<IDatabaseEntry>* rows;
        std::unordered_map<UniqueId, std::vector<std::uint32_t>> places;
    };

    void CreateContents(const RowStore& rows);
    void IndexRows(const RowStore& rows);
    void JoinAndPublish(SortedContent& published);
    bool Join(CompositeContent& content);
    bool Join(CompositeContent& content, const TypeJoint& joint);

    std::deque<std::shared_ptr<const CompositeIdentifier>> identifiersToApply;
    std::deque<const MessageDescriptor*> typesToIndex;
    std::deque<std::shared_ptr<CompositeContent>> contentsToJoin;
    std::unordered_map<const MessageDescriptor*, RowIndex> indexes;
    std::vector<std::uint32_t> matches;  // of one joint; kept for its memory
    bool needsFilterCache = false;
};

}  // namespace Velmora
