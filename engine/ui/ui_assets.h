#pragma once

#include <filesystem>

#include "engine/text/text_node.h"

namespace Velmora {

class Assets;

// A file of text styles, ending in ".styles.yaml": their names, each with its values (LabelStyle).
struct LabelStyleSheet {
    TextNode text;
};

// Pictures (.png), fonts (.ttf) and text styles for the interface. Fonts lie in a folder of their own.
void AddUiAssets(Assets& assets, const std::filesystem::path& fontFolder);

}  // namespace Velmora
