#pragma once

namespace Velmora {

class Assets;

// What every scene can use without a file: "Shapes/Cube" and "Materials/Standard".
void AddBuiltInAssets(Assets& assets);

}  // namespace Velmora
