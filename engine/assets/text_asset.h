#pragma once

#include <string>

namespace Velmora {

class Assets;

// A file as it stands (.json, .txt), for whoever reads its format himself.
struct TextAsset {
    std::string text;
};
void AddTextKind(Assets& assets);

}  // namespace Velmora
