/*
 * Builds a small city once, in the constructor, as a flat list of meshes with material and matrix,
 * which AddTo hands to a render list. The constructor lays the ground and sea, then goes through
 * the lots and lets FillLot choose buildings, and ends with the beach and the wood. Place makes
 * each named model once and shares its mesh among all its copies; everything ends in Add. Nothing
 * here depends on time, and the wood draws its numbers from a fixed seed.
 */
#include "art/demos/city_block.h"

#include "art/modelling/models.h"
#include "engine/graphics/shapes/model_builder.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

namespace {

constexpr int Columns = 6, Rows = 5;
constexpr float LotWidth = 9, LotDepth = 7, Street = 2.6f;
// One street more than lots each way, so streets also run around the outside: 6 * 11.6 + 2.6 =
// 72.2 wide and 5 * 9.6 + 2.6 = 50.6 deep. The city is centred on the origin.
constexpr float CityWidth = Columns * (LotWidth + Street) + Street,
                CityDepth = Rows * (LotDepth + Street) + Street;

std::shared_ptr<Mesh> LotPlate(const Color& color) {
    ModelBuilder model;
    // Three boxes in one another, each smaller and higher than the last, so a rim of each stays in
    // sight: 0.3 of pavement and 0.15 of the lot's colour around the grass.
    model.Bevel(0.06f)
        .Paint(Palette::Stone)
        .Box({0, 0, 0}, {LotWidth + 0.9f, 0.10f, LotDepth + 0.9f});  // pavement
    model.Paint(color).Box({0, 0, 0}, {LotWidth + 0.3f, 0.15f, LotDepth + 0.3f});
    model.Paint(Lightened(Palette::Grass, 0.08f)).Box({0, 0, 0}, {LotWidth, 0.17f, LotDepth});
    return model.Build("Lot", 0);
}

std::shared_ptr<Mesh> Ground() {
    ModelBuilder model;
    model.Bevel(0.3f).Paint(Palette::Asphalt).Box({0, -0.6f, 0}, {CityWidth, 0.6f, CityDepth});
    // The sand begins 1 inside the edge of the asphalt and ends 7 outside, so no gap opens between
    // them.
    model.Bevel(0.02f)
        .Paint(Palette::Sand)
        .Box({0, -0.62f, -CityDepth / 2 - 3}, {CityWidth, 0.45f, 8}, 0.98f);
    model.Paint(Palette::Grass).Box({0, -0.62f, CityDepth / 2 + 64}, {CityWidth + 200, 0.6f, 128});
    for (const float side : {-1.0f, 1.0f})
        model.Box({side * (CityWidth / 2 + 50), -0.62f, 0}, {100, 0.6f, CityDepth});
    model.Bevel(0).Paint(Palette::Paper);
    // Runs to Rows inclusive, as there is one street more than rows. Row 0 gives z = -25.3 + 1.3 =
    // -24, the middle of the first street. The dashes lie 0.005 above the road so that the two
    // surfaces do not flicker.
    for (int row = 0; row <= Rows; ++row) {
        const float z = static_cast<float>(row) * (LotDepth + Street) - CityDepth / 2 + Street / 2;
        for (float x = -CityWidth / 2 + 2; x < CityWidth / 2 - 1; x += 1.6f)
            model.Plate({x, 0.005f, z}, {0.7f, 0.09f});
    }
    for (int column = 0; column <= Columns; ++column) {
        const float x = static_cast<float>(column) * (LotWidth + Street) - CityWidth / 2 + Street / 2;
        for (float z = -CityDepth / 2 + 2; z < CityDepth / 2 - 1; z += 1.6f)
            model.Plate({x, 0.005f, z}, {0.09f, 0.7f});
    }
    // The boardwalk along the beach.
    model.Bevel(0.02f);
    for (int i = 0; i < 90; ++i) {
        model.Paint(i % 2 ? Palette::Earth : Lightened(Palette::Earth, 0.12f));
        const float width = CityWidth / 90;
        model.Box({(static_cast<float>(i) + 0.5f) * width - CityWidth / 2, -0.15f, -CityDepth / 2 - 0.7f},
                  {width * 0.96f, 0.2f, 1.5f});
    }
    return model.Build("Ground", 0);
}

}  // namespace

CityBlock::CityBlock(int detail) : detail(detail) {
    Add(Ground(), paint, Matrix4(1));
    ModelBuilder sea;
    sea.Paint(Palette::Paper).Plate({0, 0, 0}, {400, 120});
    Add(sea.Build("Sea", 0), water, glm::translate(Matrix4(1), Vector3(0, -0.35f, -CityDepth / 2 - 64)));

    const Color colors[] = {Palette::Earth,  Palette::Sky,   Palette::Lilac,
                            Palette::Orange, Palette::Coral, Palette::Yellow};
    std::vector<std::shared_ptr<Mesh>> plates;
    for (const Color& color : colors) plates.push_back(LotPlate(color));
    for (int i = 0; i < Columns * Rows; ++i) {
        const int column = i % Columns, row = i / Columns;
        // Column 0 gives x = 5.8 - 36.1 + 1.3 = -29 and column 5 gives 29.
        const Vector3 middle(
            (static_cast<float>(column) + 0.5f) * (LotWidth + Street) - CityWidth / 2 + Street / 2, 0,
            (static_cast<float>(row) + 0.5f) * (LotDepth + Street) - CityDepth / 2 + Street / 2);
        // Six plates serve all thirty lots. Two neighbouring columns share a colour and each row
        // starts two colours on: row 0 takes 0, 0, 1, 1, 2, 2 and row 1 takes 2, 2, 3, 3, 4, 4.
        Add(plates[static_cast<std::size_t>((column / 2 + row * 2) % 6)], paint,
            glm::translate(Matrix4(1), middle));
        FillLot(middle + Vector3(-LotWidth / 2, 0.15f, -LotDepth / 2), i);
        // The minus before -0.09 raises the lamps, which stand on the visible rim of the pavement.
        const Vector3 corner = middle - Vector3(LotWidth / 2 + 0.32f, -0.09f, LotDepth / 2 + 0.32f);
        Place("Lamp", corner);
        Place("Lamp", corner + Vector3(LotWidth / 2, 0, 0));
        // One car on the street in front, sometimes one beside the lot.
        const char* cars[] = {"RedCar", "YellowCar", "BlueCar"};
        // Spreads the cars between -3 and 2.9 along the street: lot 1 gives 0.7, lot 2 gives -1.6.
        const float shift = static_cast<float>(i * 37 % 60) / 10 - 3;
        Place(cars[i % 3], middle + Vector3(shift, 0, -LotDepth / 2 - Street / 2 - 0.4f), 90);
        if (i % 2)
            Place(cars[(i + 1) % 3], middle + Vector3(-LotWidth / 2 - Street / 2 + 0.4f, 0, shift / 2), 0);
    }
    for (int i = 0; i < 26; ++i) {
        const float x = (static_cast<float>(i) + 0.5f) * CityWidth / 26 - CityWidth / 2;
        Place("Palm", {x, -0.17f, -CityDepth / 2 - 2.4f - static_cast<float>(i % 3) * 0.5f},
              static_cast<float>(i * 50));
        if (i % 2) Place("Bench", {x, 0.05f, -CityDepth / 2 - 0.5f}, 0);
    }
    // A wood behind the city, thicker with the distance.
    const char* trees[] = {"RoundTree", "Conifer", "DarkTree", "BlossomTree", "Conifer"};
    std::uint32_t random = 7;
    auto next = [&random] {
        // Unsigned overflow wraps, as the sequence needs. The upper 24 bits fit a float exactly
        // and give a number from 0 to just below 1, so that times 5 the index into trees stays at
        // 4 or less.
        return static_cast<float>((random = random * 1664525 + 1013904223) >> 8) / 16777216.0f;
    };
    for (int i = 0; i < 260; ++i) {
        // The root pushes trees to the back: only a quarter of them land in the nearer half of the
        // wood.
        const float x = (next() - 0.5f) * (CityWidth + 90), depth = std::sqrt(next());
        Place(trees[static_cast<int>(next() * 5)], {x, -0.04f, CityDepth / 2 + 2 + depth * 30}, next() * 360);
    }
}

// From the left to the right, in two rows; what is too wide is passed over.
void CityBlock::FillLot(const Vector3& corner, int index) {
    const auto& recipes = ModelRecipes();
    const int kinds = 30;
    int next = index * 7;
    float z = 0;
    while (z + 1 <= LotDepth) {
        float x = 0, depth = 1;
        while (x + 1 <= LotWidth) {
            const ModelRecipe* recipe = nullptr;
            // 11 and 30 have no common divisor, so thirty tries meet each of the first thirty
            // recipes once; there must be at least that many. The step also runs after a hit, so
            // the next search starts with another recipe.
            for (int tries = 0; tries < kinds && !recipe; ++tries, next += 11) {
                const ModelRecipe& wanted = recipes[static_cast<std::size_t>(next % kinds)];
                const bool fits = x + static_cast<float>(wanted.cells.x) <= LotWidth &&
                                  z + static_cast<float>(wanted.cells.y) <= LotDepth &&
                                  (x == 0 || static_cast<float>(wanted.cells.y) <= depth);
                // Models one cell wide are taken only where two cells no longer fit, as at x = 8
                // of 9; otherwise they would break up the lot.
                if (fits && (wanted.cells.x > 1 || x + 2 > LotWidth || z + 2 > LotDepth)) recipe = &wanted;
            }
            if (!recipe) break;
            const Vector2 size(recipe->cells);
            // The first building sets the depth of the row, and later ones may not be deeper. If
            // none fits at x = 0, depth stays 1 and the outer loop still comes to its end.
            if (x == 0) depth = size.y;
            Place(recipe->name, corner + Vector3(x + size.x / 2, 0, z + size.y / 2));
            ++buildingCount;
            x += size.x;
        }
        z += depth;
    }
}

// The key is a view and not a copy, so the name must outlive the city. The model turns about its
// own origin before it is moved.
void CityBlock::Place(std::string_view model, const Vector3& place, float yaw) {
    auto known = std::ranges::find(models, model, [](const auto& entry) { return entry.first; });
    if (known == models.end()) known = models.insert(models.end(), {model, MakeModel(model, detail)});
    Add(known->second, paint, glm::translate(Matrix4(1), place) * glm::mat4_cast(FromEuler({0, yaw, 0})));
}

void CityBlock::Add(std::shared_ptr<Mesh> mesh, const Material& material, const Matrix4& matrix) {
    // Only the address of the material is stored. It must be a member such as paint or water, and
    // a copied city would point into the old one.
    things.push_back({std::move(mesh), &material, matrix});
}

void CityBlock::AddTo(RenderList& list) const {
    // The list gets bare pointers, so the city must live until the list has been drawn.
    for (const Thing& thing : things)
        list.Add(DrawItem{.mesh = thing.mesh.get(), .material = thing.material, .matrix = thing.matrix});
}

CameraView CityBlock::Camera(const Vector2& screenSize, const Vector3& target, float yaw, float zoom) {
    CameraView camera;
    camera.rotation = FromEuler({40, yaw, 0});
    // Steps back from the target against the view: with yaw 0 and zoom 34 the camera is about 22
    // above it and 26 before it.
    camera.position = target - camera.rotation * Vector3(0, 0, zoom);
    camera.fieldOfView = 35;
    camera.screenSize = screenSize;
    camera.bloom = camera.colorGrading = true;
    return camera;
}

}  // namespace Velmora
