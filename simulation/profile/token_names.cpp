#include "simulation/profile/token_names.h"

#include <cctype>

namespace Velmora {

std::string GetTokenNameFromId(std::string id) {
    for (const std::string_view part : {"Bronze_", "Silver_", "Gold_", "PlayerToken_"}) {
        for (auto at = id.find(part); at != id.npos; at = id.find(part, at)) id.erase(at, part.size());
    }
    for (char& letter : id) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    return id;
}

std::string GetLocalizedKeyFromToken(const std::string& id) {
    return "TOKENCOLLECTION_NAME_" + GetTokenNameFromId(id);
}

}  // namespace Velmora
