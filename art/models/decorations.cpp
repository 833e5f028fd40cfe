/*
 * Builds four scenery models from simple parts and registers them by name, footprint and function.
 * Each function lays its base first and then stacks the rest on it, mostly sinking a part slightly
 * into the one below so that no gap shows. The builder keeps its state between calls: a paint or
 * bevel holds until the next one, and a turn from At lasts as long as its local variable, so the
 * order of calls matters.
 */
#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Parts;
using namespace Palette;

namespace {

void Flowerbed(ModelBuilder& m) {
    m.Paint(Stone).Box({0, 0, 0}, {0.9f, 0.12f, 0.9f});
    Flowers(m, {0, 0.09f, 0}, {0.74f, 0.74f}, Coral);
    Bush(m, {0, 0.12f, 0}, 0.3f);
}

void Fountain(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    // Radius and height pairs, from the outer foot over the rim at 0.26 to the inner floor at
    // 0.14. The water's top, at 0.2, lies between the two.
    const Vector2 basin[] = {{0.82f, 0.04f}, {0.86f, 0.26f}, {0.72f, 0.26f}, {0.70f, 0.14f}, {0, 0.14f}};
    m.Paint(Cream).Turned({0, 0, 0}, basin, 20);
    m.Paint(Water, 0.4f).Cylinder({0, 0.1f, 0}, 0.71f, 0.1f, -1, 20);
    m.Paint(Cream).Cylinder({0, 0.1f, 0}, 0.12f, 0.5f, 0.08f, 10);
    const Vector2 bowl[] = {{0.06f, 0.52f}, {0.36f, 0.66f}, {0.36f, 0.71f}, {0.30f, 0.70f}, {0, 0.64f}};
    m.Turned({0, 0, 0}, bowl, 16);
    m.Paint(Water, 0.4f).Cylinder({0, 0.62f, 0}, 0.31f, 0.06f, -1, 16);
    m.Paint(Lightened(Water, 0.5f))
        .Cylinder({0, 0.66f, 0}, 0.07f, 0.36f, 0.02f, 8)
        .Ball({0, 0.95f, 0}, {0.17f, 0.12f, 0.17f}, 8);
    // The streams keep the light water paint from above. Each runs from the edge of the bowl down
    // to 0.19, just under the basin's surface at 0.2.
    for (int i = 0; i < 6; ++i) {
        const auto turned = m.At({0, 0, 0}, static_cast<float>(i) * 60);
        m.Cylinder({0, 0.19f, -0.36f}, 0.03f, 0.5f, 0.02f, 6);
    }
}

void Garden(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    // The crossing path is 0.001 higher, so the two tops don't flicker where they overlap.
    m.Bevel(0.02f)
        .Paint(Sand)
        .Box({0, 0.02f, 0}, {0.34f, 0.05f, 1.86f})
        .Box({0, 0.021f, 0}, {1.86f, 0.05f, 0.34f})
        .Bevel(0.03f);
    RoundTree(m, {0.55f, 0.05f, 0.55f}, 1.25f);
    RoundTree(m, {-0.6f, 0.05f, 0.5f}, 0.95f, Color::FromHex(0xFFA8C4));
    Flowers(m, {-0.55f, 0.04f, -0.55f}, {0.6f, 0.6f}, Yellow);
    Bush(m, {0.45f, 0.05f, -0.4f}, 0.34f);
    Bench(m, {0.58f, 0.05f, -0.72f});
}

void Lighthouse(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    m.Bevel(0.1f).Paint(Stone).Cylinder({0, 0.02f, 0}, 0.8f, 0.2f, 0.7f, 12).Bevel(0.03f);
    // A band's top radius is the next one's lower radius, 0.48 to 0.43 and then 0.43 to 0.38,
    // which keeps the tower smooth. The last band ends at 2.7, where the gallery starts.
    for (int i = 0; i < 5; ++i) {
        const float low = 0.2f + 0.5f * static_cast<float>(i), width = 0.48f - 0.05f * static_cast<float>(i);
        m.Paint(i % 2 ? Paper : Red).Cylinder({0, low, 0}, width, 0.5f, width - 0.05f, 18);
    }
    m.Paint(Navy).Cylinder({0, 2.7f, 0}, 0.36f, 0.08f, -1, 18);
    m.Paint(Lamplight, 0.2f).Cylinder({0, 2.78f, 0}, 0.2f, 0.36f, -1, 12);
    m.Paint(Red).Cylinder({0, 3.12f, 0}, 0.32f, 0.3f, 0.03f, 14);
    m.Paint(Gold).Ball({0, 3.4f, 0}, Vector3(0.1f), 8);
    Door(m, {0, 0.2f, -0.46f}, {0.24f, 0.4f}, Navy);
    Bush(m, {-0.7f, 0.05f, -0.6f}, 0.3f);
}

}  // namespace

void RegisterDecorationsModels() {
    AddModels({
        {"Flowerbed", {1, 1}, Flowerbed},
        {"Fountain", {2, 2}, Fountain},
        {"Garden", {2, 2}, Garden},
        {"Lighthouse", {2, 2}, Lighthouse},
    });
}

}  // namespace Velmora
