#pragma once

namespace Velmora {

class Assets;

// What every scene can use without a file, made in code when it is first asked for:
//   meshes     "Shapes/Cube"
//   materials  "Materials/Standard" and one for each other shader
//   sprites    "Icons/Plus" with all others of IconSheet
// It also teaches the assets to read pictures (.png), fonts (.ttf) and materials (.material.yaml).
void AddBuiltInAssets(Assets& assets);

}  // namespace Velmora
