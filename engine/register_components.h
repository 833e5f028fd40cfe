#pragma once

#include <filesystem>

namespace Velmora {

class Assets;

// Lets scenes name the engine's own components.
void RegisterEngineComponents();

// Teaches the assets all kinds of files that the engine reads, and where they lie: in the folders assets/ and
// fonts/ of the content.
void AddEngineAssets(Assets& assets, const std::filesystem::path& content);

}  // namespace Velmora
