/*
 * Keeps a component's id and asks for or drops its content when the id changes.
 */
#include "assets/visuals/identifiable_behaviour.h"

#include "core/ids/field_kinds.h"

namespace Velmora {

void IdentifiableBehaviour::SetUniqueId(const UniqueId& id) {
    savedUniqueId = id;
    const bool isNew = uniqueId != id;
    // Stored before the hooks run, so that whoever answers NotifyNewId reads the new id.
    uniqueId = id;
    if (!isNew || !HasLoadedUniqueId()) return;
    if (id.Type() == UniqueIdType::None)
        ClearIdDependencies();
    else
        NotifyNewId();
}

void IdentifiableBehaviour::Describe(Description& behaviour) {
    behaviour.Add("uniqueId", &IdentifiableBehaviour::savedUniqueId);
}

}  // namespace Velmora
