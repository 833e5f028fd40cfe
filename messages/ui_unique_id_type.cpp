/*
 * Builds a UniqueId from an enumerator's name, so renaming the enumerator changes the id.
 */
#include "messages/ui_unique_id_type.h"

#include "engine/base/enum.h"

namespace Velmora {

UniqueId ToUniqueId(UIUniqueIdType type) {
    return UniqueId(EnumName(type));
}

}  // namespace Velmora
