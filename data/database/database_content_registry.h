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

    // Begins anew, also while a rebuild is under way. The rows must stay as they are until it is done.
    void StartRebuild(const Identifiers& identifiers, const RowStore& rows);
    // One frame's share of the work. True when everything is published.
    bool RefreshContentRebuild(SortedContent& published);
    void Clear();

private:
    // The rows of a type, found by an id in their order.
    class RowIndex {
    public:
        using Key = UniqueId (*)(const IDatabaseEntry& row);
        void Fill(const TableRows<IDatabaseEntry>& rows, Key key);
        void Find(const UniqueId& id, std::vector<std::uint32_t>& places) const;
        const TableRow<IDatabaseEntry>& operator[](std::uint32_t place) const { return (*rows)[place]; }

    private:
        static constexpr std::uint32_t None = 0xFFFFFFFF;
        struct Link {
            UniqueId id;
            std::int32_t hash;   // of the id, which lies far away
            std::uint32_t next;  // row in the same slot
        };
        std::size_t SlotOf(std::int32_t hash) const {
            return static_cast<std::uint32_t>(hash) % slots.size();
        }

        const TableRows<IDatabaseEntry>* rows = nullptr;
        std::vector<std::uint32_t> slots;  // each with its first row
        std::vector<Link> links;           // one for each row
    };

    void CreateContents();
    void IndexRows();
    void JoinAndPublish(SortedContent& published);
    bool Join(CompositeContent& content);
    bool Join(CompositeContent& content, const TypeJoint& joint);

    const RowStore* rows = nullptr;
    RowIndex templates;  // the BasicInfos by their templates
    std::deque<std::shared_ptr<const CompositeIdentifier>> identifiersToApply;
    std::deque<const MessageDescriptor*> typesToIndex;
    std::deque<std::shared_ptr<CompositeContent>> contentsToJoin;
    std::unordered_map<const MessageDescriptor*, RowIndex> indexes;
    std::vector<std::uint32_t> matches;  // of one joint; kept for its memory
    bool needsFilterCache = false;
};

}  // namespace Velmora
