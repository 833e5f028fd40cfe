/*
 * Declares one table, of script revisions by instanceId: Read is the override that fills the map,
 * and TypedData shows it to callers without letting them change it.
 */
#pragma once

#include "engine/base/ordered_map.h"
#include "spare/store/framework/database/registered_component.h"

namespace Velmora {

class Description;

// Which revision of a server script each environment runs.
struct RevisionData {
    std::string instanceId;
    int devValue = 0;
    int stagingValue = 0;
    int liveValue = 0;

    static void Describe(Description& revision);
};

class CloudscriptMapComponent : public RegisteredComponent<> {
public:
    CloudscriptMapComponent();
    const OrderedMap<std::string, RevisionData>& TypedData() const { return revisions; }

private:
    void Read(const TextNode& file, FieldContext& context) override;
    // Each key repeats the instanceId of its entry.
    OrderedMap<std::string, RevisionData> revisions;
};

}  // namespace Velmora
