/*
 * Models the small metal playing pieces, the vaults and the pouch. A token's recipe first draws a
 * round foot and then hands over to a shape function, which relies on the metal paint and the fine
 * bevel that the foot leaves on the builder. Paint stays until it is changed, so each shape draws
 * its plain metal parts first and its darker or coloured details after. Vaults and the pouch have
 * no such foot and set their own paint from the start.
 */
#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Palette;

// The players' tokens, each cast in one metal, and the prizes of the rent race.

namespace {

constexpr Color Silver = Color::FromHex(0xCBD5EA);
constexpr float Shine = 0.5f;

// A token stands on a round foot and is left painted in its metal. Details are the same metal, darker.
void Foot(ModelBuilder& m, const Color& metal) {
    // The two discs end at 0.07 + 0.04 = 0.11, the height at which most shapes begin.
    m.Bevel(0.02f).Paint(Shaded(metal, 0.2f), Shine).Cylinder({0, 0, 0}, 0.46f, 0.07f, -1, 24);
    m.Paint(metal, Shine).Cylinder({0, 0.07f, 0}, 0.41f, 0.04f, -1, 24);
}

void Darker(ModelBuilder& m, const Color& metal) {
    m.Paint(Shaded(metal, 0.35f), Shine);
}

// An upright half ring in the plane of x and y.
void Bow(ModelBuilder& m, const Vector3& middle, float radius, float thickness) {
    // Eight straight beams between nine points, 22.5 degrees apart. Point 0 lies at +x, point 4 at
    // the top and point 8 at -x.
    constexpr int Pieces = 8;
    const auto at = [&](int piece) {
        const float angle = glm::radians(180.0f * static_cast<float>(piece) / Pieces);
        return middle + radius * Vector3(std::cos(angle), std::sin(angle), 0);
    };
    for (int piece = 0; piece < Pieces; ++piece) m.Beam(at(piece), at(piece + 1), thickness);
}

void Quillhound(ModelBuilder& m, const Color& metal) {
    // The legs start at 0.1, a little inside the foot, and the animal looks towards +x.
    for (const float x : {-0.22f, 0.14f}) {
        for (const float z : {-0.08f, 0.08f}) m.Cylinder({x, 0.1f, z}, 0.06f, 0.24f);
    }
    m.Bevel(0.09f)
        .Box({-0.04f, 0.28f, 0}, {0.56f, 0.26f, 0.29f})
        .Box({0.22f, 0.48f, 0}, {0.29f, 0.28f, 0.28f});
    m.Bevel(0.04f)
        .Box({0.41f, 0.5f, 0}, {0.2f, 0.13f, 0.17f})
        .Beam({-0.28f, 0.46f, 0}, {-0.42f, 0.7f, 0}, 0.07f);
    Darker(m, metal);
    // A last radius near zero turns a cylinder into a spike. These are the quills, the next two
    // the ears.
    for (const float x : {-0.2f, -0.1f, 0.0f}) m.Cylinder({x, 0.52f, 0}, 0.06f, 0.17f, 0.005f);
    for (const float z : {-0.09f, 0.09f}) m.Cylinder({0.18f, 0.73f, z}, 0.06f, 0.16f, 0.01f);
    m.Paint(Ink).Ball({0.51f, 0.57f, 0}, Vector3(0.07f));
    // Still in the nose's ink. The head's side is at 0.14, so an eye centred at 0.135 stands out
    // by half.
    for (const float z : {-0.135f, 0.135f}) m.Ball({0.28f, 0.63f, z}, Vector3(0.05f));
}

void Kettle(ModelBuilder& m, const Color& metal) {
    // Pairs of radius and height, from the bottom up. The last radius of 0 closes the top.
    const Vector2 belly[] = {{0.24f, 0},     {0.32f, 0.1f},  {0.33f, 0.22f},
                             {0.27f, 0.37f}, {0.16f, 0.45f}, {0, 0.46f}};
    m.Turned({0, 0.11f, 0}, belly, 20).Beam({0.25f, 0.3f, 0}, {0.48f, 0.58f, 0}, 0.1f);
    Darker(m, metal);
    m.Dome({0, 0.55f, 0}, 0.16f, 0.06f).Ball({0, 0.59f, 0}, Vector3(0.09f));
    Bow(m, {0, 0.56f, 0}, 0.25f, 0.055f);
}

void Lantern(ModelBuilder& m, const Color& metal) {
    m.Box({0, 0.11f, 0}, {0.4f, 0.09f, 0.4f}).HipRoof({0, 0.62f, 0}, {0.52f, 0.2f, 0.52f}, 0.1f, 0.04f);
    for (const float x : {-0.17f, 0.17f}) {
        // The posts lean outwards by the same 1.15 that widens the light below, so the light stays
        // inside them from bottom to top: 0.15 against 0.17, then 0.1725 against 0.1955.
        for (const float z : {-0.17f, 0.17f}) m.Beam({x, 0.18f, z}, {x * 1.15f, 0.64f, z * 1.15f}, 0.05f);
    }
    Darker(m, metal);
    Bow(m, {0, 0.83f, 0}, 0.1f, 0.04f);
    m.Paint(Lamplight, Shine).Box({0, 0.2f, 0}, {0.3f, 0.42f, 0.3f}, 1.15f);
}

void Paperboat(ModelBuilder& m, const Color& metal) {
    // The last number scales the top against the bottom: 1.9 flares the hull from 0.52 to 0.99 in
    // length, and 0.03 draws the sail to a point.
    m.Bevel(0.01f).Box({0, 0.11f, 0}, {0.52f, 0.25f, 0.17f}, 1.9f);
    m.Paint(Lightened(metal, 0.4f), Shine).Box({0, 0.34f, 0}, {0.56f, 0.46f, 0.2f}, 0.03f);
    Darker(m, metal);
    m.Box({0, 0.35f, 0}, {0.86f, 0.02f, 0.26f}).Beam({0, 0.36f, -0.1f}, {0, 0.79f, 0}, 0.02f);
}

void Lighthouse(ModelBuilder& m, const Color& metal) {
    m.Cylinder({0, 0.11f, 0}, 0.24f, 0.6f, 0.15f).Cylinder({0, 0.9f, 0}, 0.2f, 0.17f, 0.01f);
    Darker(m, metal);
    // The band follows the tower's slope just outside it. At 0.34 the tower's radius is about
    // 0.206 and the band's 0.215; at 0.46 they are 0.188 and 0.197. A new slope for the tower
    // needs new radii here.
    m.Cylinder({0, 0.34f, 0}, 0.215f, 0.12f, 0.197f).Cylinder({0, 0.7f, 0}, 0.22f, 0.05f);
    m.Box({0, 0.11f, -0.21f}, {0.11f, 0.17f, 0.07f});
    m.Paint(Paper, Shine).Cylinder({0, 0.75f, 0}, 0.125f, 0.15f);
}

void Balloon(ModelBuilder& m, const Color& metal) {
    const Vector2 cloth[] = {{0.09f, 0},    {0.24f, 0.16f}, {0.33f, 0.33f},
                             {0.31f, 0.5f}, {0.19f, 0.63f}, {0, 0.68f}};
    m.Turned({0, 0.4f, 0}, cloth, 18);
    Darker(m, metal);
    // The belt's radius of 0.34 has to exceed the cloth's widest, 0.33, which lies at 0.4 + 0.33 =
    // 0.73, within the belt.
    m.Box({0, 0.11f, 0}, {0.19f, 0.15f, 0.19f}, 1.15f).Cylinder({0, 0.71f, 0}, 0.34f, 0.08f, -1, 18);
    for (const float x : {-0.08f, 0.08f}) m.Beam({x, 0.25f, -0.05f}, {x, 0.44f, -0.05f}, 0.025f);
}

void Steamer(ModelBuilder& m, const Color& metal) {
    m.Box({0, 0.11f, 0}, {0.66f, 0.27f, 0.22f}, 1.4f);
    m.Paint(Lightened(metal, 0.4f), Shine).Box({-0.02f, 0.38f, 0}, {0.54f, 0.12f, 0.2f});
    m.Box({0.1f, 0.5f, 0}, {0.2f, 0.1f, 0.17f});
    m.Paint(Lightened(metal, 0.4f), Shine);
    // Light rings, slightly wider than the dark funnels that are put through them at the end.
    for (const float x : {-0.17f, 0.01f}) m.Cylinder({x, 0.62f, 0}, 0.072f, 0.08f);
    Darker(m, metal);
    m.Box({0, 0.35f, 0}, {0.94f, 0.04f, 0.32f});
    for (const float x : {-0.17f, 0.01f}) m.Cylinder({x, 0.48f, 0}, 0.065f, 0.34f);
}

void Toadstool(ModelBuilder& m, const Color& metal) {
    m.Paint(Lightened(metal, 0.4f), Shine).Cylinder({0, 0.11f, 0}, 0.17f, 0.38f, 0.12f);
    m.Paint(metal, Shine).Dome({0, 0.47f, 0}, 0.4f, 0.33f, 20);
    m.Paint(Paper, Shine).Ball({0, 0.75f, 0}, {0.15f, 0.07f, 0.15f});
    for (int spot = 0; spot < 6; ++spot) {
        // The frame ends with each round, so the angles are counted from zero and don't add up.
        const auto turned = m.At({0, 0, 0}, static_cast<float>(spot) * 60);
        m.Ball({0.28f, 0.61f, 0}, Vector3(0.12f));
    }
}

void Vault(ModelBuilder& m, const Color& metal) {
    // There is no foot here to set the paint, and the feet of the vault stand on the ground
    // itself.
    Darker(m, metal);
    for (const float x : {-0.28f, 0.28f}) m.Box({x, 0, 0}, {0.16f, 0.1f, 0.6f});
    m.Bevel(0.07f).Paint(metal, Shine).Box({0, 0.08f, 0}, {0.84f, 0.82f, 0.7f});
    m.Bevel(0.02f).Paint(Lightened(metal, 0.35f), Shine).Box({0, 0.17f, -0.35f}, {0.66f, 0.64f, 0.06f});
    Darker(m, metal);
    for (const float y : {0.26f, 0.6f}) m.Cylinder({-0.33f, y, -0.38f}, 0.035f, 0.13f);
    // Tips the frame so that its upward axis points out of the door, towards -z. Heights below are
    // therefore distances from the door.
    const auto door = m.Tilted({0.03f, 0.49f, -0.38f}, {-90, 0, 0});
    m.Cylinder({0, 0, 0}, 0.17f, 0.04f, -1, 20).Paint(Paper, Shine).Cylinder({0, 0.04f, 0}, 0.07f, 0.07f);
    // Each bar runs through the hub and shows as two arms, so three bars 60 degrees apart make a
    // wheel of six.
    for (const float yaw : {15.0f, 75.0f, 135.0f}) {
        const auto spoke = m.At({0, 0.05f, 0}, yaw);
        m.Box({0, 0, 0}, {0.44f, 0.045f, 0.05f});
    }
}

void Pouch(ModelBuilder& m) {
    // The neck is tied at 0.62 and flares again to 0.8. The last point lies lower, at 0.76, so the
    // mouth sinks inwards.
    const Vector2 cloth[] = {{0.22f, 0},     {0.38f, 0.1f}, {0.41f, 0.28f}, {0.3f, 0.5f},
                             {0.13f, 0.62f}, {0.24f, 0.8f}, {0, 0.76f}};
    m.Paint(Brown).Turned({0, 0, 0}, cloth, 16).Paint(Red).Cylinder({0, 0.59f, 0}, 0.17f, 0.07f);
    // On the side that its portrait shows.
    const auto front = m.Tilted({0.19f, 0.38f, -0.31f}, {-64, -32, 0});
    m.Paint(Shaded(Gold, 0.2f), Shine).Cylinder({0, 0, 0}, 0.17f, 0.06f, -1, 18);
    m.Paint(Gold, Shine).Cylinder({0, 0.05f, 0}, 0.12f, 0.025f, -1, 18);
}

}  // namespace

void RegisterTokensModels() {
    using Shape = void (*)(ModelBuilder&, const Color&);
    // The recipe runs long after this function has returned, so it holds copies of the shape and
    // the metal.
    const auto token = [](std::string name, Shape shape, Color metal) {
        return ModelRecipe{std::move(name), {1, 1}, [=](ModelBuilder& m) {
                               Foot(m, metal);
                               shape(m, metal);
                           }};
    };
    const auto vault = [](std::string name, Color metal) {
        return ModelRecipe{std::move(name), {1, 1}, [=](ModelBuilder& m) { Vault(m, metal); }};
    };
    AddModels({token("SilverQuillhound", Quillhound, Silver),
               token("SilverKettle", Kettle, Silver),
               token("SilverLantern", Lantern, Silver),
               token("SilverPaperboat", Paperboat, Silver),
               token("GoldQuillhound", Quillhound, Gold),
               token("GoldKettle", Kettle, Gold),
               token("GoldLantern", Lantern, Gold),
               token("GoldPaperboat", Paperboat, Gold),
               token("GoldToadstool", Toadstool, Gold),
               token("GoldLighthouse", Lighthouse, Gold),
               token("GoldBalloon", Balloon, Gold),
               token("GoldSteamer", Steamer, Gold),
               vault("GoldVault", Gold),
               vault("SilverVault", Silver),
               vault("CopperVault", Terracotta),
               {"Pouch", {1, 1}, Pouch}});
}

}  // namespace Velmora
