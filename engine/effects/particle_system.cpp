/*
 * Lets out small pieces over time and paints each of them from its age. PlayAlone sets the clock
 * back, Advance moves it on, emits what has become due and drops pieces whose life is over, and
 * Paint works out place, size and colour without changing any state. A piece thus keeps only what
 * was chosen at its birth. Stopping ends the emission but leaves the system playing until its last
 * piece can have gone; without a window the same clock runs with no pieces.
 */
#include "engine/effects/particle_system.h"

#include "engine/animation/curve_text.h"
#include "engine/app/application.h"
#include "engine/effects/flat_painter.h"
#include "engine/effects/flat_shapes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void ParticleSystem::Play(bool withChildren) {
    PlayAlone();
    if (!withChildren) return;
    for (const Ref<ParticleSystem>& system : Object().GetAllBelow<ParticleSystem>()) {
        if (system != this) system->PlayAlone();
    }
}

void ParticleSystem::Stop(bool withChildren) {
    StopAlone();
    if (!withChildren) return;
    for (const Ref<ParticleSystem>& system : Object().GetAllBelow<ParticleSystem>(Include::Inactive)) {
        if (system != this) system->StopAlone();
    }
}

void ParticleSystem::PlayAlone() {
    // The clock goes back to 0, so births move with it and ages stay: a piece born at 1.5 with the
    // clock at 2 is now born at -0.5 and still 0.5 old.
    for (Particle& particle : particles) particle.born -= time;
    if (particles.empty()) random.Seed(++Application::Current().Get<FlatShapes>().seeds);
    time = due = 0;
    bursts = 0;
    isPlaying = isEmitting = true;
}

void ParticleSystem::StopAlone() {
    // Set by the first stop only, so that stopping again doesn't put off the end. It goes by the
    // longest possible life and not by the pieces, since without a window there are none.
    if (isEmitting) end = time + std::max(life.x, life.y);
    isEmitting = false;
}

void ParticleSystem::OnEnabled() {
    FlatShape::OnEnabled();
    if (playsWhenShown) PlayAlone();
}

void ParticleSystem::OnDisabled() {
    FlatShape::OnDisabled();
    particles.clear();
    isPlaying = isEmitting = false;
}

void ParticleSystem::Advance(double seconds) {
    if (!isPlaying) return;
    const double now = time + seconds;
    if (isEmitting) {
        // A single run emits up to its duration, even when the frame goes beyond it. The clock
        // stands at that moment when StopAlone reads it, so the end doesn't hang on the frame:
        // with duration 0.2, a longest life of 0.3 and a frame that ends at 0.21, end is 0.5.
        const double stop = loops ? now : std::min(now, static_cast<double>(duration));
        EmitUntil(stop);
        time = stop;
        if (!loops && now >= duration) StopAlone();
    }
    time = now;
    std::erase_if(particles, [now](const Particle& each) { return now >= each.born + each.life; });
    if (isEmitting || time < end) return;
    isPlaying = false;
    if (!removesItself) return;
    const auto all = Object().GetAllBelow<ParticleSystem>();
    // isPlaying is already off here, so this system can't hold itself back.
    if (std::ranges::none_of(all, [](const Ref<ParticleSystem>& each) { return each->isPlaying; }))
        Object().Destroy();
    else
        isPlaying = true;  // asks again until those below have ended
}

void ParticleSystem::EmitUntil(double stop) {
    if (!FlatShapes::AreSeen() || !emits) return;
    // A looping system owes a burst for each round begun: with duration 2 and stop at 4.5 that
    // makes 3, less those already counted in bursts.
    const int rounds = loops ? 1 + static_cast<int>(stop / std::max(duration, 0.01f)) : 1;
    for (; bursts < rounds; ++bursts) {
        for (int count = static_cast<int>(std::lround(Pick(burst))); count > 0; --count) Emit(stop);
    }
    const double each = rate * rateFactor;
    if (each <= 0) return;
    due += (stop - time) * each;
    // Each piece is born at the moment its count became whole, not at the end of the frame, so
    // long frames make no clumps: at 10 a second with 2.5 due at 1.0, births are at 0.85 and 0.95,
    // and 0.5 stays due.
    for (; due >= 1; --due) Emit(stop - (due - 1) / each);
}

// ---------------------------------------------------------------------------------------------------------

void ParticleSystem::Emit(double born) {
    if (Count() >= maxCount) return;
    const Transform& transform = GetTransform();
    const bool isFlat = IsInInterface();
    const float unit = std::abs(transform.WorldScale().x);
    const Vector3 start = PlaceInShape();

    Vector3 way = glm::length(direction) > 0 ? glm::normalize(direction) : Up;
    if (isFlat) {
        way = FromEuler({0, 0, random.Range(-spread, spread)}) * way;
    } else if (spread > 0) {
        // The root spreads the directions about evenly over the cone; without it they would crowd
        // around its middle.
        const float off = glm::radians(spread) * std::sqrt(random.Value());
        const float around = random.Range(0.0f, glm::radians(360.0f));
        // Up can't serve as the second axis when the way itself is nearly upright, as the two
        // would not fix a sideways direction.
        way = LookRotation(way, std::abs(way.y) > 0.99f ? Right : Up) *
              Vector3(std::sin(off) * std::cos(around), std::sin(off) * std::sin(around), std::cos(off));
    }
    Vector3 velocity = transform.Rotation() * way * Pick(speed);
    if (const Vector3 away = transform.Rotation() * start; glm::length(away) > 1e-5f)
        velocity += glm::normalize(away) * Pick(outwards);

    const Vector3 up = isFlat ? Object().GetRect()->GetCanvas()->GetTransform().GetUp() : Up;
    const Vector3 place = transform.PointToWorld(start);
    // The fields are filled in the order written, and those that draw from random depend on it:
    // another order gives another look from the same seed. With follows, the place is kept
    // relative to the object's position, so pieces go along with its moves but not with its turns.
    particles.push_back(
        {.born = born,
         .life = std::max(Pick(life), 0.01f),
         .place = follows ? place - transform.Position() : place,
         .velocity = velocity * unit,
         .down = up * -gravity * unit,
         .size = Pick(size) * unit,
         .angle = Pick(angle),
         .spin = Pick(spin),
         .phase = random.Value(),
         .color = colors.empty() ? White : colors[random.Range(0, static_cast<int>(colors.size()))]});
}

Vector3 ParticleSystem::PlaceInShape() {
    switch (shape) {
        case EmissionShape::Point:
            return {0, 0, 0};
        case EmissionShape::Circle: {
            // The root keeps the disc evenly filled, since half of the radius holds only a quarter
            // of the area. Halving makes shapeSize the full width and not the radius.
            const float at = random.Range(0.0f, glm::radians(360.0f)), out = std::sqrt(random.Value()) / 2;
            const Vector2 place = Vector2(std::cos(at), std::sin(at)) * out;
            return shapeSize * (IsInInterface() ? Vector3(place, 0) : Vector3(place.x, 0, place.y));
        }
        case EmissionShape::Sphere: {
            const Vector3 way(random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f),
                              random.Range(-1.0f, 1.0f));
            // Picks inside the ball stay where they are; those in the corners of the cube are
            // pulled onto its surface.
            return shapeSize * way / std::max(glm::length(way), 1.0f) * 0.5f;
        }
        case EmissionShape::Box: {
            const Vector3 place(random.Value(), random.Value(), random.Value());
            return shapeSize * (place - 0.5f);
        }
        case EmissionShape::Mesh:
            return shapeSize * PlaceOnMesh();
    }
    return {0, 0, 0};
}

// Large triangles get more: of a few chosen blindly, one is taken with a chance that goes by its size.
Vector3 ParticleSystem::PlaceOnMesh() {
    if (!mesh || mesh->Indices().size() < 3) return {0, 0, 0};
    constexpr int Tries = 8;
    const int triangles = static_cast<int>(mesh->Indices().size() / 3);
    Vector3 corners[3], chosen[3];
    float sum = 0;
    for (int i = 0; i < Tries; ++i) {
        const int triangle = random.Range(0, triangles);
        for (int c = 0; c < 3; ++c) corners[c] = mesh->Vertices()[mesh->Indices()[triangle * 3 + c]].position;
        const float area = glm::length(glm::cross(corners[1] - corners[0], corners[2] - corners[0]));
        sum += area;
        // The first is taken in any case, so chosen is filled even if its area is 0. After areas
        // of 1 and 3, the second replaces the first with a chance of 3 in 4.
        if (i == 0 || random.Value() * sum < area) std::ranges::copy(corners, chosen);
    }
    Vector2 at(random.Value(), random.Value());
    // Folds picks beyond the triangle back into it: 0.8 and 0.6 become 0.2 and 0.4.
    if (at.x + at.y > 1) at = 1.0f - at;
    return chosen[0] + (chosen[1] - chosen[0]) * at.x + (chosen[2] - chosen[0]) * at.y;
}

// ---------------------------------------------------------------------------------------------------------

void ParticleSystem::Paint(FlatPainter& painter) {
    const Vector3 origin = follows ? GetTransform().Position() : Vector3(0);
    const float unit = std::abs(GetTransform().WorldScale().x);
    const float shapeHeight = proportion * (sprite ? sprite.size.y / sprite.size.x : 1);
    for (const Particle& each : particles) {
        const auto age = static_cast<float>(time - each.born);
        if (age < 0) continue;
        // The way that a speed of 1 has led so far, and a pull of 1.
        const float left = std::exp(-drag * age);
        // Places come from a formula and not from steps, so the frame rate doesn't change them.
        // With drag 1 and age 1, left is 0.37, way 0.63 and fall 0.37; without drag they are 1, 1
        // and 0.5, and nothing is divided by 0.
        const float way = drag > 0 ? (1 - left) / drag : age;
        const float fall = drag > 0 ? (age - way) / drag : age * age / 2;
        const float turns = each.phase + age;
        Vector3 place = origin + each.place + each.velocity * way + each.down * fall;
        if (sway > 0)
            place +=
                painter.Right() * (std::sin(turns * 4 + each.phase * 40) * sway * unit * std::min(age, 1.0f));

        const float share = age / each.life;
        const float width = each.size * sizeOverLife.At(share);
        Color color = each.color;
        color.a *= opacityOverLife.At(share);
        if (width <= 0 || color.a <= 0) continue;

        const float angle = glm::radians(each.angle + each.spin * age);
        Vector3 right = painter.Right() * std::cos(angle) + painter.Up() * std::sin(angle);
        Vector3 up = painter.Up() * std::cos(angle) - painter.Right() * std::sin(angle);
        float height = width * shapeHeight;
        if (stretch > 0) {
            // This is how fast the place above changes: way grows by left, and fall by way. Only
            // the part across the view counts, and a piece without any keeps its angle.
            const Vector3 speedNow = each.velocity * left + each.down * way;
            const Vector3 seen = painter.Right() * glm::dot(speedNow, painter.Right()) +
                                 painter.Up() * glm::dot(speedNow, painter.Up());
            if (const float length = glm::length(seen); length > 1e-5f) {
                up = seen / length;
                right = glm::cross(up, painter.ToEye(place));
                height += length * stretch;
            }
        }
        if (tumble > 0) {
            // The height shrinks to nothing twice a turn, and the light goes from 1 at the front
            // to 0.84 at the back.
            const float facing = std::cos((turns * tumble + each.phase) * glm::radians(360.0f));
            height *= std::abs(facing);
            const float light = 0.92f + 0.08f * facing;
            color = color * Color{light, light, light, 1};
        }
        painter.AddQuad(place, right * (width / 2), up * (height / 2), color);
    }
}

void ParticleSystem::Describe(Description& system) {
    using Self = ParticleSystem;
    FlatShape::Describe(system);
    system.Add<&Self::duration, &Self::loops, &Self::playsWhenShown, &Self::removesItself, &Self::rate,
               &Self::rateFactor, &Self::emits, &Self::burst, &Self::maxCount, &Self::shape, &Self::shapeSize,
               &Self::mesh, &Self::direction, &Self::spread, &Self::speed, &Self::outwards, &Self::gravity,
               &Self::drag, &Self::sway, &Self::follows, &Self::life, &Self::size, &Self::proportion,
               &Self::sizeOverLife, &Self::opacityOverLife, &Self::colors, &Self::angle, &Self::spin,
               &Self::tumble, &Self::stretch>();
    system.AddOperation("Play", &ParticleSystem::PlayAsAuthored);
    system.AddOperation("Stop", &ParticleSystem::StopAsAuthored);
}

}  // namespace Velmora
