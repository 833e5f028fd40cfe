/*
 * Models a peg doll out of simple round shapes, steered by a DollLook. Body, Arm and Head each
 * build around their own joint: the foot of the body, the shoulder and the neck. MakeDoll joins
 * them into one mesh by way of Whole, while Doll gives each part its own mesh so that it can turn.
 * The painting order matters inside a part, because a colour holds until the next Paint.
 */
#include "art/doll/doll.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/assets/field_kinds.h"
#include "engine/graphics/shapes/model_builder.h"

namespace Velmora {

using namespace Palette;

namespace {

constexpr int Smooth = 28;  // sides
constexpr float HeadRadius = 0.5f;
// The middle of the head is measured from the neck, so on the whole doll it is at 0.94 + 0.46 =
// 1.4. With hair the head reaches about 1.99.
constexpr Vector3 Neck{0, 0.94f, 0}, Shoulder{0.33f, 0.8f, 0}, HeadMiddle{0, 0.46f, 0};

void Blob(ModelBuilder& m, const Vector3& middle, const Vector3& size, int sides = 14) {
    // Ball wants its lowest point, so half the height is taken off the middle.
    m.Ball(middle - Vector3(0, size.y / 2, 0), size, sides);
}

ModelBuilder::Placed Tilted(ModelBuilder& m, const Vector3& place, const Vector3& degrees) {
    // The tilt holds as long as the returned object lives. Callers keep it in a named variable,
    // whose scope ends where the tilt should end.
    return {m, glm::translate(Matrix4(1), place) * glm::mat4_cast(FromEuler(degrees))};
}

// A point on the face, by its distance from the middle.
Vector3 OnFace(float x, float y, float lift = 0) {
    // Solves the sphere for z, negative because the face looks towards -z. For the nose at (0,
    // -0.07) that is -0.495. x and y must stay within the radius of 0.5, or the root has no value.
    // lift moves the point straight forward; a negative one sinks it into the head.
    return HeadMiddle + Vector3(x, y, -std::sqrt(HeadRadius * HeadRadius - x * x - y * y) - lift);
}

void Body(ModelBuilder& m, const DollLook& look) {
    // Pairs of radius and height, from the bottom to the top. Both ends have radius 0, which
    // closes the body.
    const Vector2 outline[] = {{0, 0},        {0.42f, 0},    {0.47f, 0.04f}, {0.48f, 0.12f}, {0.44f, 0.4f},
                               {0.37f, 0.7f}, {0.3f, 0.86f}, {0.17f, 0.96f}, {0, 0.98f}};
    m.Paint(look.clothes).Turned({0, 0, 0}, outline, Smooth);
    m.Paint(Shaded(look.clothes, 0.25f)).Cylinder({0, 0, 0}, 0.495f, 0.13f, 0.49f, Smooth);
    Blob(m.Paint(Paper), {0, 0.9f, 0}, {0.62f, 0.2f, 0.62f}, Smooth);
    if (look.apron) {
        // The belly narrows from 0.48 at height 0.12 to 0.37 at 0.7, a slope of about 11 degrees,
        // which the apron follows. The tilt ends with this block, so the bow below is placed
        // upright again.
        const auto onBelly = Tilted(m, {0, 0.15f, -0.4f}, {11, 0, 0});
        m.Box({0, 0, 0}, {0.54f, 0.58f, 0.2f}, 0.7f);
        m.Paint(look.trim).Box({0, 0.12f, -0.09f}, {0.24f, 0.15f, 0.04f});
    }
    m.Paint(look.trim);
    for (const float side : {-1.0f, 1.0f}) Blob(m, {side * 0.11f, 0.8f, -0.34f}, {0.2f, 0.16f, 0.1f});
    Blob(m, {0, 0.8f, -0.37f}, Vector3(0.1f));
    // The apron covers the place of the buttons.
    if (look.apron) return;
    Blob(m.Paint(Gold, 0.4f), {0, 0.56f, -0.4f}, Vector3(0.09f));
    Blob(m, {0, 0.36f, -0.445f}, Vector3(0.09f));
}

// Hangs down from the shoulder.
void Arm(ModelBuilder& m, const DollLook& look) {
    // The sleeve ends at -0.44 and the hand begins at -0.365, so they overlap and no gap shows.
    Blob(m.Paint(look.clothes), {0, -0.18f, 0}, {0.22f, 0.52f, 0.22f});
    Blob(m.Paint(look.skin), {0, -0.47f, 0}, Vector3(0.21f));
}

void Face(ModelBuilder& m, const DollLook& look) {
    Blob(m.Paint(look.skin), HeadMiddle, Vector3(2 * HeadRadius), Smooth);
    Blob(m.Paint(Shaded(look.skin, 0.08f)), OnFace(0, -0.07f), {0.12f, 0.1f, 0.1f});
    for (const float side : {-1.0f, 1.0f}) {
        Blob(m.Paint(look.skin), HeadMiddle + Vector3(side * 0.49f, -0.04f, 0), {0.12f, 0.18f, 0.12f});
        Blob(m.Paint(Shaded(Ink)), OnFace(side * 0.18f, 0.02f), {0.095f, 0.135f, 0.05f});
        // The shift of -0.015 is the same for both eyes and not mirrored, so both glints sit on
        // the same side. The lift brings them out of the dark of the eye.
        Blob(m.Paint(White), OnFace(side * 0.18f - 0.015f, 0.05f, 0.024f), {0.036f, 0.04f, 0.02f}, 8);
        // Sunk by 0.05, so only about 0.015 of each cheek stands out from the face.
        Blob(m.Paint(Lerp(look.skin, Coral, 0.55f)), OnFace(side * 0.28f, -0.13f, -0.05f),
             {0.17f, 0.13f, 0.13f});
        if (look.moustache)
            Blob(m.Paint(look.hairColor), OnFace(side * 0.09f, -0.145f), {0.2f, 0.085f, 0.09f});
        // Leaves out the rest of this pass, so anything for dolls without glasses has to stand
        // above.
        if (!look.glasses) continue;
        const auto lens = Tilted(m, OnFace(side * 0.18f, 0.02f, 0.03f), {-90, 0, 0});
        // The last point repeats the first: the outline is closed and becomes a ring with an open
        // middle. The tilt of -90 turns its axis towards the viewer.
        const Vector2 rim[] = {{0.125f, 0}, {0.155f, 0}, {0.155f, 0.03f}, {0.125f, 0.03f}, {0.125f, 0}};
        m.Paint(Navy).Turned({0, 0, 0}, rim, 20);
    }
    m.Paint(Shaded(Red, 0.5f));
    for (int i = -8; i <= 8; ++i) {
        // x runs from -0.104 to 0.104, and 5 * x * x lifts the corners by 0.054 into a smile. The
        // balls are wider than their distance of 0.013, so they melt into one line.
        const float x = 0.013f * static_cast<float>(i);
        Blob(m, OnFace(x, -0.245f + 5 * x * x), Vector3(0.036f), 6);
    }
}

void Hair(ModelBuilder& m, const DollLook& look) {
    m.Paint(look.hairColor);
    if (look.hair == HairStyle::Bald) {
        // Low and set back, so the crown and the face stay free.
        Blob(m, HeadMiddle + Vector3(0, 0.08f, 0.14f), {1.1f, 0.4f, 0.86f}, Smooth);
        return;
    }
    // The base of all other styles. It is wider than the head, but its front ends at -0.435,
    // behind the face at -0.5.
    Blob(m, HeadMiddle + Vector3(0, 0.1f, 0.08f), {1.07f, 0.98f, 1.03f}, Smooth);
    Blob(m, HeadMiddle + Vector3(-0.13f, 0.32f, -0.27f), {0.56f, 0.28f, 0.36f});
    Blob(m, HeadMiddle + Vector3(0.25f, 0.29f, -0.24f), {0.34f, 0.25f, 0.3f});
    if (look.hair == HairStyle::Bun) Blob(m, HeadMiddle + Vector3(0, 0.66f, 0.14f), Vector3(0.42f));
    if (look.hair == HairStyle::Long)
        Blob(m, HeadMiddle + Vector3(0, -0.12f, 0.18f), {1.2f, 0.95f, 0.85f}, Smooth);
    if (look.hair == HairStyle::Pigtails) {
        for (const float side : {-1.0f, 1.0f})
            Blob(m, HeadMiddle + Vector3(side * 0.58f, -0.14f, 0.1f), {0.3f, 0.46f, 0.3f});
    }
    if (look.hair != HairStyle::Curls) return;
    for (int i = -1; i <= 9; ++i) {
        // From -22.5 to 202.5 degrees: eleven curls from below one ear over the top (i = 4) to
        // below the other.
        const float angle = glm::radians(22.5f * static_cast<float>(i));
        Blob(m, HeadMiddle + Vector3(std::cos(angle) * 0.5f, 0.05f + std::sin(angle) * 0.5f, 0.04f),
             Vector3(0.33f));
    }
}

void Hat(ModelBuilder& m, const DollLook& look) {
    const auto onHead = Tilted(m, HeadMiddle + Vector3(0, 0.35f, 0.05f), {10, 0, -7});
    const Vector3 seat{0, 0, 0};
    m.Paint(look.hatColor);
    // There is no default, so a new HatStyle leaves the head bare until it gets a case here.
    switch (look.hat) {
        case HatStyle::None:
            break;
        case HatStyle::Boater:
            m.Cylinder(seat, 0.7f, 0.06f, -1, Smooth).Cylinder(seat, 0.46f, 0.33f, -1, Smooth);
            // The band is a little wider than the crown, 0.475 against 0.46, or it would vanish
            // inside it.
            m.Paint(look.trim).Cylinder({0, 0.05f, 0}, 0.475f, 0.13f, -1, Smooth);
            break;
        case HatStyle::Bowler:
            m.Cylinder(seat, 0.6f, 0.06f, -1, Smooth).Dome({0, 0.1f, 0}, 0.46f, 0.42f, Smooth);
            m.Paint(look.trim).Cylinder({0, 0.05f, 0}, 0.47f, 0.1f, -1, Smooth);
            break;
        case HatStyle::Beret:
            Blob(m, {0.08f, 0.14f, 0}, {1.12f, 0.36f, 1.06f}, Smooth);
            m.Cylinder({0.08f, 0.3f, 0}, 0.04f, 0.1f);
            break;
        case HatStyle::Cap:
            m.Dome({0, -0.04f, 0}, 0.53f, 0.4f, Smooth);
            Blob(m.Paint(Shaded(look.hatColor, 0.15f)), {0, -0.02f, -0.42f}, {0.72f, 0.08f, 0.6f});
            break;
        case HatStyle::HardHat:
            m.Dome({0, -0.03f, 0}, 0.54f, 0.48f, Smooth)
                .Cylinder({0, -0.05f, -0.05f}, 0.62f, 0.07f, -1, Smooth);
            Blob(m, {0, 0.16f, 0}, {0.24f, 0.68f, 1.06f}, Smooth);
            break;
    }
}

void Head(ModelBuilder& m, const DollLook& look) {
    Face(m, look);
    Hair(m, look);
    Hat(m, look);
}

std::shared_ptr<Mesh> Make(void (*part)(ModelBuilder&, const DollLook&), const DollLook& look) {
    ModelBuilder model;
    part(model, look);
    return model.Build("Doll", 0);
}

void Whole(ModelBuilder& m, const DollLook& look) {
    Body(m, look);
    for (const float side : {-1.0f, 1.0f}) {
        // Ends with each pass, so the second arm does not inherit the tilt of the first. The sign
        // of side mirrors place and angle, and both arms point outwards.
        const auto atShoulder = Tilted(m, Shoulder * Vector3(side, 1, 1), {0, 0, side * 32});
        Arm(m, look);
    }
    const auto onNeck = m.At(Neck);
    Head(m, look);
}

}  // namespace

std::shared_ptr<Mesh> MakeDoll(const DollLook& look) {
    return Make(Whole, look);
}

std::shared_ptr<Mesh> MakeDollHead(const DollLook& look) {
    return Make(Head, look);
}

void DollLook::Describe(Description& look) {
    using Self = DollLook;
    look.Add<&Self::skin, &Self::clothes, &Self::trim, &Self::hair, &Self::hairColor, &Self::hat,
             &Self::hatColor, &Self::glasses, &Self::moustache, &Self::apron>();
}

void Doll::SetLook(std::shared_ptr<const DollLook> newLook) {
    // Null means the default look, so look is never null afterwards.
    look = newLook ? std::move(newLook) : std::make_shared<const DollLook>();
    body->mesh = Make(Body, *look);
    head->mesh = Make(Head, *look);
    // Both arms share one mesh, which works because an arm is the same on both sides. All four
    // renderers must be set before this call.
    leftArm->mesh = rightArm->mesh = Make(Arm, *look);
}

void Doll::Describe(Description& doll) {
    using Self = Doll;
    doll.Add<&Self::look, &Self::body, &Self::head, &Self::leftArm, &Self::rightArm>();
}

}  // namespace Velmora
