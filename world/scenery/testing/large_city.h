/*
 * Prepares a crowded city for tests that measure drawing, and moves the camera for them. LargeCity
 * writes its buildings into three places that must agree on names: the tables, one visual template
 * per building, and the city's own text with more lots and rows. ZoomTo works on the running
 * game's main camera.
 */
#pragma once

#include "app/testing/played_game.h"
#include "art/modelling/models.h"
#include "art/registration.h"
#include "core/text/string_extensions.h"
#include "engine/files/files.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"

namespace Velmora {

// The first city with a further district in its north: 120 buildings of 30 models, where the camera starts.
inline PlayedGameSetup LargeCity() {
    constexpr int Buildings = 120, LotWidth = 10, LotsInARow = 6;
    constexpr const char* Models[] = {
        "Cottage",  "Bungalow",   "Rowhouse",  "Townhouse", "Villa",  "Mansion",    "Penthouse", "Guesthouse",
        "Inn",      "Grandhotel", "Bakery",    "Grocery",   "Arcade", "Diner",      "Cinema",    "Market",
        "Mall",     "Theatre",    "Flowerbed", "Fountain",  "Garden", "Lighthouse", "Terrace",   "Lodge",
        "Teahouse", "Lamppost",   "Attic",     "Pension",   "Bistro", "Kiosk"};
    RegisterArtRoom();
    PlayedGameSetup setup;
    std::vector<std::string> starts;  // by lot
    // Starting with a full lot makes the first building open the first one. Later a building that
    // would stick out beyond 10 cells opens the next.
    for (int i = 0, x = LotWidth; i < Buildings; ++i) {
        // The result is used unchecked, so each name above must be among the recipes.
        const ModelRecipe& model = *std::ranges::find(ModelRecipes(), Models[i % 30], &ModelRecipe::name);
        if (x + model.cells.x > LotWidth) {
            starts.emplace_back();
            x = 0;
        }
        const std::string name = Format("Decoration_s1_Crowd{0}", i);
        // A model of 3 by 2 cells becomes "OXX, XXX".
        std::string footprint = "O" + std::string(model.cells.x - 1, 'X');
        for (int row = 1; row < model.cells.y; ++row) footprint += ", " + std::string(model.cells.x, 'X');
        setup.tables += Format("decoration AC_{0}: {{footprint: [{1}]}}\n", name, footprint);
        setup.assets["BuildingVisual/AC_" + name + ".template.yaml"] =
            Format("{{template: City/Building, components: [BuildingModel: {{model: {0}}}]}}", model.name);
        starts.back() += Format("{0}: [{1}, 0, 0], ", name, x);
        x += model.cells.x;
    }
    // Both begin with the heading they replace, so the new entries go in front of those the city
    // already has.
    std::string lots = "\nlots:\n", rows = "\nrows:\n";
    for (int i = 0; i < std::ssize(starts); ++i) {
        setup.tables += Format("lot AC_Property_Orange_Crowd{0}: {{size: {1}}}\n", i, LotWidth * 4);
        lots += Format("  Orange_Crowd{0}: {{size: [{1}, 4], starts: {{{2}}}}}\n", i, LotWidth, starts[i]);
        // Lot 8 is third in the second row: 2 * 14 - 42 = -14 and 1 * 8 + 40 = 48. Blocks of 12 by
        // 6 leave 2 between them for the streets.
        rows += Format("  - {{at: [{0}, {1}], depth: 6, blocks: [Orange_Crowd{2} 12]}}\n",
                       i % LotsInARow * 14 - 42, i / LotsInARow * 8 + 40, i);
    }
    std::string city = ReadFile("content/assets/Cities/AC.city.yaml");
    // The camera entry must stand on a single line, as just the text up to the line's end is
    // exchanged.
    const std::size_t camera = city.find("camera:");
    city.replace(camera, city.find('\n', camera) - camera,
                 "camera: {start: [0, 62], turn: -25, bounds: [-100, -100, 200, 200]}");
    city = StringExtensions::ReplaceAll(city, "\nlots:\n", lots);
    setup.assets["Cities/AC.city.yaml"] = StringExtensions::ReplaceAll(city, "\nrows:\n", rows);
    return setup;
}

// Holds the main camera at a distance from what it looks at, until the next frame.
inline CameraView ZoomTo(float distance) {
    Transform& eye = Camera::Main()->GetTransform();
    // The ray is followed to height 0. From a height of 30 with a forward y of -0.5 the quotient
    // is -60, so the target lies 60 ahead. A level view has no such point.
    const Vector3 target = eye.Position() - eye.GetForward() * (eye.Position().y / eye.GetForward().y);
    eye.SetPosition(target - eye.GetForward() * distance);
    return Camera::Main()->View();
}

}  // namespace Velmora
