/*
 * Grows a content joint by joint: each joint picks source rows already in the content, turns each
 * into an id and adds the table rows with that id. Joints run in order, so a joint can start from
 * rows that an earlier one added.
 */
#include "spare/data/database/immediate_join.h"

#include "core/log/debug_tools.h"
#include "schema/database/basic_infos.h"

namespace Velmora {

namespace {

std::vector<CompositeContent::TypedRow> SourcesOf(const CompositeContent& content, const TypeJoint& joint) {
    if (!joint.source || joint.source == &BasicInfos::descriptor) return {content.Rows().front()};
    // A copy, so the caller can add rows to the content while it loops over the sources.
    std::vector<CompositeContent::TypedRow> sources = content.Rows();
    std::erase_if(sources, [&](const auto& row) { return row.type != joint.source; });
    return sources;
}

}  // namespace

bool BuildCompositeContent(CompositeContent& content, const RowStore& rows) {
    for (const TypeJoint& joint : content.Identifier().Joints()) {
        const TableRows<IDatabaseEntry>& table = rows.Find(*joint.joiner);
        if (table.empty()) continue;
        for (const auto& [type, source] : SourcesOf(content, joint)) {
            // Without a source type, the content's first row gives its own id.
            const UniqueId id = joint.source ? joint.sourceId(*source) : source->UniqueIdT();
            const std::size_t before = content.Rows().size();
            for (const auto& row : table) {
                if (row->UniqueIdT() == id) content.Add(*joint.joiner, row);
            }
            // Counted for each source row, so one unmatched source fails a required joint even if
            // others matched. Rows added before the failure stay in the content.
            if (content.Rows().size() > before || joint.status == IdentifierStatus::Optional) continue;
            DEV_LOG_ERROR(
                TypeOf<CompositeIdentifier>(),
                Format("Composite {0} could not find a data required by the join table '{1} => {2}' / {3}",
                       content.GetUniqueId(), joint.joiner->Name(), type->Name(), source->UniqueIdT()));
            return false;
        }
    }
    return true;
}

}  // namespace Velmora
