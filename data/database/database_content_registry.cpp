#include "data/database/database_content_registry.h"

#include <algorithm>

#include "core/log/debug_tools.h"

namespace Velmora {

namespace {

// What one frame may do.
constexpr int MaxIdentifiers = 5;
constexpr int MaxIndexedTypes = 12;
constexpr int MaxPublishedContents = 600;

template <class T, class Work>
void WorkOff(std::deque<T>& queue, int most, const Work& work) {
    for (int i = 0; i < most && !queue.empty(); ++i) {
        const T next = std::move(queue.front());
        queue.pop_front();
        work(next);
    }
}

}  // namespace

void DatabaseContentRegistry::Clear() {
    identifiersToApply.clear();
    typesToIndex.clear();
    contentsToJoin.clear();
    indexes.clear();
}

void DatabaseContentRegistry::StartRebuild(const Identifiers& identifiers) {
    Clear();
    identifiersToApply.assign(identifiers.begin(), identifiers.end());
    needsFilterCache = true;
}

bool DatabaseContentRegistry::RefreshContentRebuild(const RowStore& rows, SortedContent& published) {
    if (!identifiersToApply.empty()) {
        CreateContents(rows);
    } else if (!typesToIndex.empty()) {
        IndexRows(rows);
    } else if (std::exchange(needsFilterCache, false)) {
        published.LoadFilterCache();
    } else if (!contentsToJoin.empty()) {
        JoinAndPublish(published);
    } else {
        indexes.clear();
        published.EndPublishing();
        return true;
    }
    return false;
}

void DatabaseContentRegistry::CreateContents(const RowStore& rows) {
    WorkOff(identifiersToApply, MaxIdentifiers, [&](const auto& identifier) {
        const std::size_t before = contentsToJoin.size();
        for (const auto& row : rows.Find(identifier->RootType())) {
            if (!identifier->Accepts(*row)) continue;
            contentsToJoin.push_back(std::make_shared<CompositeContent>(identifier, row));
        }
        if (contentsToJoin.size() == before) return;
        for (const TypeJoint& joint : identifier->Joints()) {
            if (indexes.try_emplace(joint.joiner).second) typesToIndex.push_back(joint.joiner);
        }
    });
}

void DatabaseContentRegistry::IndexRows(const RowStore& rows) {
    WorkOff(typesToIndex, MaxIndexedTypes, [&](const MessageDescriptor* type) {
        RowIndex& index = indexes[type];
        index.rows = &rows.Find(*type);
        index.places.reserve(index.rows->size());
        for (std::uint32_t place = 0; place < index.rows->size(); ++place) {
            index.places[(*index.rows)[place]->UniqueIdT()].push_back(place);
        }
    });
}

void DatabaseContentRegistry::JoinAndPublish(SortedContent& published) {
    WorkOff(contentsToJoin, MaxPublishedContents, [&](const std::shared_ptr<CompositeContent>& content) {
        if (Join(*content)) published.Publish(content);
    });
}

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
    const auto match = [&](const UniqueId& id) {
        const auto found = index.places.find(id);
        if (found != index.places.end()) {
            matches.insert(matches.end(), found->second.begin(), found->second.end());
        }
    };
    std::size_t sources = 0;
    if (!joint.source) {
        match(content.GetUniqueId());
        sources = 1;
    } else {
        for (const auto& row : content.Rows()) {
            if (&row->Descriptor() != joint.source) continue;
            match(joint.sourceId(*row));
            ++sources;
            if (joint.source == &content.Identifier().RootType()) break;  // the root row alone counts
        }
        std::sort(matches.begin(), matches.end());
    }

    // A row that several source rows name is there once for each, so that both lists can be read side by
    // side. Where one row is wanted, the first that all of them name will do.
    for (auto place = matches.begin(); place != matches.end();) {
        const auto next = std::upper_bound(place, matches.end(), *place);
        for (auto i = place; i != next; ++i) content.Add((*index.rows)[*place]);
        if (!joint.retrieveAll && static_cast<std::size_t>(next - place) == sources) break;
        place = next;
    }
    return !matches.empty();
}

}  // namespace Velmora
