// A few houses behind the coloured kerb of their neighbourhood, for the cards of lots.

#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Parts;
using namespace Palette;

namespace {

// Another model, as large as fits on a field.
void Place(ModelBuilder& m, std::string_view name, const Vector3& place, float field) {
    // Looked up when the lot is built, not when Lot() makes the recipe. The name has to be among
    // ModelRecipes() by then, because the result is used at once.
    const auto recipe = std::ranges::find(ModelRecipes(), name, &ModelRecipe::name);
    // The longer side fills the field: a model of 2 by 2 cells in a field of 1.7 is scaled by
    // 0.85. The placement is held in a variable so that it lasts until the recipe has drawn.
    const auto there = m.At(place, 0, field / static_cast<float>(std::max(recipe->cells.x, recipe->cells.y)));
    recipe->build(m);
}

ModelRecipe Lot(std::string name, const Color& kerb, std::string left, std::string right, std::string front) {
    // Captured by copy, as the recipe keeps this function after the parameters are gone.
    const auto build = [=](ModelBuilder& m) {
        m.Bevel(0.06f).Paint(kerb).Box({0, 0, 0}, {4, 0.14f, 3.4f}).Bevel(0.03f);
        m.Paint(Grass).Box({0, 0.1f, 0}, {3.7f, 0.08f, 3.1f});
        // The lawn ends at 0.1 + 0.08 = 0.18, so at 0.17 everything stands slightly in it.
        Place(m, left, {-0.9f, 0.17f, 0.45f}, 1.8f);
        Place(m, right, {0.95f, 0.17f, 0.5f}, 1.7f);
        Place(m, front, {-0.75f, 0.17f, -1}, 0.9f);
        Bush(m, {0.5f, 0.17f, -1});
        Bush(m, {1.3f, 0.17f, -0.95f}, 0.28f, DarkLeaf);
    };
    return {std::move(name), {4, 4}, build};
}

}  // namespace

void RegisterLotsModels() {
    AddModels({Lot("LotBrown", Brown, "Cottage", "Beachhut", "BlossomTree"),
               Lot("LotLightBlue", Sky, "Townhouse", "Icecream", "RoundTree"),
               Lot("LotPurple", Color::FromHex(0xE0559F), "Villa", "Inn", "Palm"),
               Lot("LotOrange", Orange, "Grandhotel", "Cinema", "RoundTree"),
               Lot("LotBlue", Blue, "Terrace", "Pub", "PhoneBox"),
               Lot("LotRed", Red, "Tudor", "Bookshop", "Lamp"),
               Lot("LotGreen", DarkLeaf, "Attic", "Bistro", "BlossomTree"),
               Lot("LotYellow", Yellow, "Maisonette", "Patisserie", "RoundTree")});
}

}  // namespace Velmora
