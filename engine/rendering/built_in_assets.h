#pragma once

namespace Velmora {

class Assets;

// What every scene can use without a file, made in code when it is first asked for:
//   meshes     "Shapes/Cube", and "Models/Cottage" with all others of ModelRecipes
//              "FarModels/Cottage" and so on are the same with fewer triangles
//   materials  "Materials/Standard" and one for each other shader
//   sprites    "Icons/Coin" with all others of IconSheet
// It also teaches the assets to read pictures (.png), fonts (.ttf) and materials (.material.yaml).
void AddBuiltInAssets(Assets& assets);

}  // namespace Velmora
