/*
 * Reads the list under Data and files each entry by its instanceId, so that a script's revisions
 * can be looked up by id through TypedData.
 */
#include "spare/store/framework/database/cloudscript_map_component.h"

#include "spare/store/framework/database/database_loader.h"

namespace Velmora {

void RevisionData::Describe(Description& revision) {
    using Self = RevisionData;
    revision.Add<&Self::instanceId, &Self::devValue, &Self::stagingValue, &Self::liveValue>();
}

CloudscriptMapComponent::CloudscriptMapComponent() : RegisteredComponent(DatabaseLoader::CLOUDSCRIPT_MAP) {}

void CloudscriptMapComponent::Read(const TextNode& file, FieldContext& context) {
    std::vector<RevisionData> data;
    FieldKind<std::vector<RevisionData>>::Read(data, file.Require("Data"), context);
    // An id that comes twice keeps its last entry.
    for (const RevisionData& revision : data) revisions[revision.instanceId] = revision;
}

}  // namespace Velmora
