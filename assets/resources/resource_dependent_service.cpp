/*
 * Splits an asset's location into root folder and id.
 */
#include "assets/resources/resource_dependent_service.h"

namespace Velmora {

ResourceInfos RetrieveResourceInfos(const ResourceReference& reference) {
    const std::string_view location = reference.Loader().Location();
    // Only the first slash counts: "Props/Trees/Oak" gives "Props" and an id made from
    // "Trees/Oak".
    const std::size_t cut = location.find('/');
    if (cut == std::string_view::npos) {
        throw IndexError("'" + std::string(location) + "' lies in no folder");
    }
    return {std::string(location.substr(0, cut)), UniqueId(location.substr(cut + 1))};
}

}  // namespace Velmora
