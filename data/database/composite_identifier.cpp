/*
 * Starts a content with its root row and collects the joints by which the database later finds the
 * other rows.
 */
#include "data/database/composite_identifier.h"

#include <algorithm>

namespace Velmora {

CompositeContent::CompositeContent(std::shared_ptr<const CompositeIdentifier> from,
                                   const MessageDescriptor& rootType, TableRow<IDatabaseEntry> root)
    : identifier(std::move(from)), uniqueId(root->UniqueIdT()) {
    // The parameter has been moved from, so the member is read. The root goes in first, because
    // GetAllJoined leaves out the first row as the root.
    rows.reserve(identifier->Joints().size() + 1);
    Add(rootType, std::move(root));
}

bool CompositeIdentifier::Add(TypeJoint joint, const RetrieveJoinData&) {
    // Rows are told apart by type alone, so a second joint of a type is refused even with another
    // source, and the failure stays on record.
    const bool isNew = std::none_of(joints.begin(), joints.end(),
                                    [&](const TypeJoint& other) { return other.joiner == joint.joiner; });
    if (isNew) joints.push_back(std::move(joint));
    joinOperationSucceeded &= isNew;
    return isNew;
}

}  // namespace Velmora
