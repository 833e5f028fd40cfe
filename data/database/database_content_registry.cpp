/*
 * Builds contents from table rows, a limited amount of work per call, so that a rebuild is spread
 * over many frames. StartRebuild indexes the BasicInfos rows by template and queues the
 * identifiers. RefreshContentRebuild then makes a content for each matching row, indexes the
 * tables that the joints need, and finally joins and publishes the contents. The queues pass the
 * work from one step to the next. The row store is held by address, so it must stay in place until
 * the rebuild is done.
 */
#include "data/database/database_content_registry.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "schema/database/basic_infos.h"

namespace Velmora {

namespace {

// What one frame may do.
constexpr int MaxIdentifiers = 5;
constexpr int MaxIndexedTypes = 12;
constexpr int MaxPublishedContents = 600;

// Takes at most the given number of items off the front. Each is moved out before it is popped, so
// the work never holds a reference into the queue.
template <class T, class Work>
void WorkOff(std::deque<T>& queue, int most, const Work& work) {
    for (int i = 0; i < most && !queue.empty(); ++i) {
        const T next = std::move(queue.front());
        queue.pop_front();
        work(next);
    }
}

}  // namespace

void DatabaseContentRegistry::RowIndex::Fill(const TableRows<IDatabaseEntry>& newRows, Key key) {
    rows = &newRows;
    // The extra slot means that even an empty table has one to look in.
    slots.assign(newRows.size() * 2 + 1, None);
    links.resize(newRows.size());
    // Each row is put at the head of its chain, so filling from the back leaves the chains in
    // table order. With one id in rows 0 and 2, row 2 goes in first, then row 0 points to it, and
    // Find gives 0, 2.
    for (std::size_t place = newRows.size(); place-- > 0;) {
        const UniqueId id = key(*newRows[place]);
        std::uint32_t& first = slots[SlotOf(id.GetHashCode())];
        links[place] = {id, id.GetHashCode(), first};
        first = static_cast<std::uint32_t>(place);
    }
}

void DatabaseContentRegistry::RowIndex::Find(const UniqueId& id, std::vector<std::uint32_t>& places) const {
    const std::int32_t hash = id.GetHashCode();
    for (std::uint32_t place = slots[SlotOf(hash)]; place != None; place = links[place].next) {
        // Different ids can share a slot, so the chain is walked to its end and the hash is
        // compared before the id.
        if (links[place].hash == hash && links[place].id == id) places.push_back(place);
    }
}

void DatabaseContentRegistry::Clear() {
    identifiersToApply.clear();
    typesToIndex.clear();
    contentsToJoin.clear();
    indexes.clear();
}

void DatabaseContentRegistry::StartRebuild(const Identifiers& identifiers, const RowStore& newRows) {
    Clear();
    rows = &newRows;
    identifiersToApply.assign(identifiers.begin(), identifiers.end());
    templates.Fill(rows->Find(BasicInfos::descriptor), [](const IDatabaseEntry& row) {
        return static_cast<const BasicInfos&>(row).TemplateIdT();
    });
    needsFilterCache = true;
}

// Does one step and returns true once all is published. With 12 identifiers that all have rows, 30
// joined types and 1000 contents, that takes 3 + 3 + 1 + 2 calls and a last one that ends the
// publishing. The order matters: joining needs every index filled.
bool DatabaseContentRegistry::RefreshContentRebuild(SortedContent& published) {
    if (!identifiersToApply.empty()) {
        CreateContents();
    } else if (!typesToIndex.empty()) {
        // Runs only once no identifier is left, as each of them can still add types.
        IndexRows();
    } else if (std::exchange(needsFilterCache, false)) {
        published.LoadFilterCache();
    } else if (!contentsToJoin.empty()) {
        JoinAndPublish(published);
    } else {
        indexes.clear();
        templates = {};
        published.EndPublishing();
        return true;
    }
    return false;
}

void DatabaseContentRegistry::CreateContents() {
    WorkOff(identifiersToApply, MaxIdentifiers, [&](const auto& identifier) {
        matches.clear();
        templates.Find(identifier->TemplateId(), matches);
        // A template without rows queues no contents, and its joints cause no indexing.
        if (matches.empty()) return;
        for (const std::uint32_t place : matches) {
            contentsToJoin.push_back(
                std::make_shared<CompositeContent>(identifier, BasicInfos::descriptor, templates[place]));
        }
        for (const TypeJoint& joint : identifier->Joints()) {
            // The empty index marks the type as queued, so a table that several identifiers join
            // is indexed once.
            if (indexes.try_emplace(joint.joiner).second) typesToIndex.push_back(joint.joiner);
        }
    });
}

void DatabaseContentRegistry::IndexRows() {
    WorkOff(typesToIndex, MaxIndexedTypes, [&](const MessageDescriptor* type) {
        indexes[type].Fill(rows->Find(*type), [](const IDatabaseEntry& row) { return row.UniqueIdT(); });
    });
}

void DatabaseContentRegistry::JoinAndPublish(SortedContent& published) {
    WorkOff(contentsToJoin, MaxPublishedContents, [&](const std::shared_ptr<CompositeContent>& content) {
        if (Join(*content)) published.Publish(content);
    });
}

// Joints are worked off in their order, since a joint with a source can use only rows that are
// already in the content. One missing required row keeps the whole content from being published.
bool DatabaseContentRegistry::Join(CompositeContent& content) {
    for (const TypeJoint& joint : content.Identifier().Joints()) {
        if (Join(content, joint) || joint.status == IdentifierStatus::Optional) continue;
        DEV_LOG_ERROR(
            this,
            Format("Composite build: Couldn't find data of type '{0}' for UniqueID '{1}' / Template '{2}'.",
                   joint.joiner->Name(), content.GetUniqueId(), content.Identifier().TemplateId()));
        return false;
    }
    return true;
}

bool DatabaseContentRegistry::Join(CompositeContent& content, const TypeJoint& joint) {
    const RowIndex& index = indexes.at(joint.joiner);
    matches.clear();
    std::size_t sources = 0;
    if (!joint.source) {
        index.Find(content.GetUniqueId(), matches);
        sources = 1;
    } else {
        // The matches are gathered before any row is added, as adding may move the vector that
        // this loop walks.
        for (const auto& [type, row] : content.Rows()) {
            if (type != joint.source) continue;
            index.Find(joint.sourceId(*row), matches);
            ++sources;
            if (type == &BasicInfos::descriptor) break;  // the root row alone counts
        }
        // Matches of several source rows come one list after another; sorting brings equal places
        // together for upper_bound.
        std::sort(matches.begin(), matches.end());
    }

    // A row that several source rows name is there once for each. Joined rows keep the order of their own
    // table, not that of the source rows. Where one row is wanted, the first that all of them name will do.
    for (auto place = matches.begin(); place != matches.end();) {
        const auto next = std::upper_bound(place, matches.end(), *place);
        for (auto i = place; i != next; ++i) content.Add(*joint.joiner, index[*place]);
        if (!joint.retrieveAll && static_cast<std::size_t>(next - place) == sources) break;
        place = next;
    }
    // Also false when the source row itself is missing, because then nothing was looked up.
    return !matches.empty();
}

}  // namespace Velmora
