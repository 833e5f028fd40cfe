/*
 * Strips fixed parts from a token id and builds a name and a text key from the rest.
 */
#include "simulation/profile/token_names.h"

#include "core/text/upper_case.h"

namespace Velmora {

std::string GetTokenNameFromId(std::string id) {
    for (const std::string_view part : {"Bronze_", "Silver_", "Gold_", "PlayerToken_"}) {
        // Searches on from the same place, where the following text has moved up.
        // "PlayerToken_Silver_Kettle" becomes "KETTLE".
        for (auto at = id.find(part); at != id.npos; at = id.find(part, at)) id.erase(at, part.size());
    }
    return ToUpperAscii(std::move(id));
}

std::string GetLocalizedKeyFromToken(const std::string& id) {
    return "TOKENCOLLECTION_NAME_" + GetTokenNameFromId(id);
}

}  // namespace Velmora
