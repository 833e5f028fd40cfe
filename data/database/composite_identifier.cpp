#include "data/database/composite_identifier.h"

#include <algorithm>

namespace Velmora {

bool CompositeIdentifier::Add(TypeJoint joint, const RetrieveJoinData&) {
    const bool isNew = std::none_of(joints.begin(), joints.end(),
                                    [&](const TypeJoint& other) { return other.joiner == joint.joiner; });
    if (isNew) joints.push_back(std::move(joint));
    joinOperationSucceeded &= isNew;
    return isNew;
}

}  // namespace Velmora
