#pragma once

#include <string>

namespace Velmora {

// "PlayerToken_Silver_Quillhound" gives "QUILLHOUND": a token has one name in all metals.
std::string GetTokenNameFromId(std::string id);
std::string GetLocalizedKeyFromToken(const std::string& id);

}  // namespace Velmora
