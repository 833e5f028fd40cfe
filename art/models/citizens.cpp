// The people of the streets.

#include "art/modelling/citizens.h"

#include "art/modelling/models.h"
#include "engine/base/enum.h"
#include "engine/graphics/shapes/model_builder.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

// A look has just one of these. Child changes the scale of the whole figure; the others add or
// recolour parts in Head and Body.
enum class Extra { None, Skirt, SunHat, Cap, Bun, Beard, Child };

struct Look {
    Color shirt, legs, hair, skin;
    Extra extra = Extra::None;
};

constexpr Color Fair = Color::FromHex(0xFFCBA6), Tan = Color::FromHex(0xE0A074),
                Dark = Color::FromHex(0x9A6243);

// The position in this table becomes the number in the model's name, so reordering the rows gives
// existing names other looks.
constexpr Look Looks[CitizenLooks] = {
    {Red, Navy, Wood, Peach},
    {Blue, Sand, Yellow, Fair, Extra::Bun},
    {Yellow, Yellow, Ink, Dark, Extra::Skirt},
    {Paper, Teal, Wood, Tan, Extra::SunHat},
    {Teal, Ink, Ink, Dark, Extra::Cap},
    {Pink, Pink, Brown, Fair, Extra::Skirt},
    {Orange, Blue, Terracotta, Fair, Extra::Child},
    {Purple, Navy, Grey, Peach, Extra::Beard},
    {Mint, Brown, Ink, Tan, Extra::Bun},
    {Coral, Paper, Gold, Peach, Extra::SunHat},
};

void Head(ModelBuilder& m, const Look& look) {
    m.Bevel(0).Paint(look.skin).Ball({0, 0.31f, -0.005f}, Vector3(0.17f), 8);
    // Wider than the head but set back towards +z, so that the face stays free in front.
    m.Paint(look.hair).Ball({0, 0.37f, 0.02f}, {0.185f, 0.14f, 0.175f}, 8);
    if (look.extra == Extra::SunHat) {
        m.Paint(Sand).Cylinder({0, 0.435f, 0}, 0.165f, 0.02f, -1, 10).Dome({0, 0.45f, 0}, 0.09f, 0.08f, 8);
    } else if (look.extra == Extra::Cap) {
        m.Paint(Red).Dome({0, 0.43f, 0.01f}, 0.098f, 0.09f, 8).Box({0, 0.43f, -0.1f}, {0.12f, 0.02f, 0.09f});
    } else if (look.extra == Extra::Bun) {
        // Keeps the paint of the hair, as the beard does.
        m.Ball({0, 0.47f, 0.05f}, Vector3(0.1f), 6);
    } else if (look.extra == Extra::Beard) {
        m.Ball({0, 0.295f, -0.035f}, {0.14f, 0.1f, 0.12f}, 6);
    }
}

// With a stride, one leg and the other arm are in front. A model looks towards -z.
void Body(ModelBuilder& m, const Look& look, float stride, bool isFar) {
    m.Bevel(0).Paint(look.extra == Extra::Skirt ? look.skin : look.legs);
    // One box in place of two legs, just as wide as both: 2 * (0.042 + 0.06 / 2) = 0.144.
    if (isFar) m.Box({0, 0, 0}, {0.144f, 0.16f, 0.07f});
    for (const float side : {-1.0f, 1.0f}) {
        if (isFar) break;
        // The origin is at the hip and the leg hangs down from it, so the tilt swings the foot. A
        // stride of 0 leaves both legs upright.
        const auto leg = m.Tilted({side * 0.042f, 0.15f, 0}, {side * stride * 32, 0, 0});
        m.Box({0, -0.15f, 0}, {0.06f, 0.16f, 0.07f});
    }
    m.Paint(look.shirt).Ball({0, 0.1f, 0}, {0.2f, 0.24f, 0.16f}, 8);
    if (look.extra == Extra::Skirt) m.Cylinder({0, 0.075f, 0}, 0.125f, 0.13f, 0.07f, 8);
    for (const float side : {-1.0f, 1.0f}) {
        // Swings from the shoulder with the opposite sign to the leg on the same side; the turn
        // about z holds the arm away from the body.
        const auto arm = m.Tilted({side * 0.1f, 0.29f, 0}, {-side * stride * 38, 0, side * 14});
        m.Paint(Shaded(look.shirt, 0.08f)).Box({0, -0.11f, 0}, {0.05f, 0.11f, 0.055f});
        if (!isFar) m.Paint(look.skin).Box({0, -0.155f, 0}, {0.045f, 0.05f, 0.05f});
    }
}

void Build(ModelBuilder& m, const Look& look, CitizenPosture posture) {
    // Applies to the separate Head and Body models as well, so that a child's two parts still fit
    // together.
    const auto grown = m.At({0, 0, 0}, 0, look.extra == Extra::Child ? 0.74f : 1);
    if (posture != CitizenPosture::Head) {
        const float stride = posture == CitizenPosture::LeftStep    ? 1.0f
                             : posture == CitizenPosture::RightStep ? -1.0f
                                                                    : 0.0f;
        // Hundreds are seen from afar, all of them standing: there a hand is one pixel.
        Body(m, look, stride, m.IsCoarse() && posture == CitizenPosture::Standing);
    }
    // The postures Head and Body give that part alone, all others the whole figure.
    if (posture != CitizenPosture::Body) Head(m, look);
    m.Bevel(0.03f);
}

}  // namespace

// Numbers start at 1, so look 0 gives names with Citizen1. Registration uses this function too,
// which keeps both sides in step.
std::string CitizenModel(int look, CitizenPosture posture) {
    return "Citizen" + std::to_string(look + 1) + std::string(EnumName(posture));
}

void RegisterCitizensModels() {
    std::vector<ModelRecipe> recipes;
    for (int look = 0; look < CitizenLooks; ++look) {
        for (int posture = 0; posture < CitizenPostures; ++posture) {
            const auto shown = static_cast<CitizenPosture>(posture);
            // Captured by value, since the recipe outlives this round of the loops.
            recipes.push_back({.name = CitizenModel(look, shown),
                               .cells = {1, 1},
                               .build = [look, shown](ModelBuilder& m) { Build(m, Looks[look], shown); },
                               .turnsAroundHub = shown == CitizenPosture::Head});
        }
    }
    AddModels(std::move(recipes));
}

}  // namespace Velmora
