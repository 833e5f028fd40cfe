/*
 * Draws the small things that line a street by calling a shared part at the origin with its colour
 * or size filled in. Each wrapper takes nothing but the builder, which is the form a recipe needs.
 */
#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Parts;
using namespace Palette;

namespace {

void TreeOne(ModelBuilder& m) {
    RoundTree(m, {0, 0, 0});
}
void TreeTwo(ModelBuilder& m) {
    // The size is spelled out only to reach the colour after it.
    RoundTree(m, {0, 0, 0}, 1.0f, DarkLeaf);
}
void TreeBlossom(ModelBuilder& m) {
    RoundTree(m, {0, 0, 0}, 1.1f, Color::FromHex(0xFFA8C4));
}
void TreeConifer(ModelBuilder& m) {
    Conifer(m, {0, 0, 0});
}
void TreePalm(ModelBuilder& m) {
    Palm(m, {0, 0, 0});
}
void OneBush(ModelBuilder& m) {
    Bush(m, {0, 0, 0});
}
void OneBench(ModelBuilder& m) {
    Bench(m, {0, 0, 0});
}
void OneLamp(ModelBuilder& m) {
    Lamp(m, {0, 0, 0});
}
void RedCar(ModelBuilder& m) {
    Car(m, {0, 0, 0}, 0, Red);
}
void YellowCar(ModelBuilder& m) {
    Car(m, {0, 0, 0}, 0, Yellow);
}
void BlueCar(ModelBuilder& m) {
    Car(m, {0, 0, 0}, 0, Blue);
}

}  // namespace

// Each piece takes a single square and stands in its middle. The names are what other code asks
// for, so renaming one breaks its users.
void RegisterStreetModels() {
    AddModels({
        {"RoundTree", {1, 1}, TreeOne},
        {"DarkTree", {1, 1}, TreeTwo},
        {"BlossomTree", {1, 1}, TreeBlossom},
        {"Conifer", {1, 1}, TreeConifer},
        {"Palm", {1, 1}, TreePalm},
        {"Bush", {1, 1}, OneBush},
        {"Bench", {1, 1}, OneBench},
        {"Lamp", {1, 1}, OneLamp},
        {"RedCar", {1, 1}, RedCar},
        {"YellowCar", {1, 1}, YellowCar},
        {"BlueCar", {1, 1}, BlueCar},
    });
}

}  // namespace Velmora
