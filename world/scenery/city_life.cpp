/*
 * Fills a city with traffic, other travellers and people, and adds those in view to the render
 * list. Build must come first: it replaces everything from the plan and fixes circuits, speeds and
 * starting points. Collect changes none of this; it works out from the time how far each traveller
 * has come, asks Circuit::At for place and heading, and leaves the people to CitizenHabit::Draw.
 * The list receives bare mesh pointers, so travellers and looks must outlast its use.
 */
#include "world/scenery/city_life.h"

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/graphics/frustum.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/render_list.h"
#include "engine/maths/random.h"

namespace Velmora {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// Clockwise from the north side, whose way leads east.
constexpr Vector2 Headings[] = {{1, 0}, {0, -1}, {-1, 0}, {0, 1}};

float Wrapped(double distance, float length) {
    const auto rest = static_cast<float>(std::fmod(distance, static_cast<double>(length)));
    return rest < 0 ? rest + length : rest;
}

std::shared_ptr<Mesh> Model(const std::string& name) {
    return Application::Current().Get<Assets>().Get<Mesh>("Models/" + name);
}

// A thing that looks where it goes: the front of a model is -z.
Matrix4 Heading(const Vector3& place, const Vector2& way, float scale) {
    return {scale * Vector4(-way.y, 0, way.x, 0),
            {0, scale, 0, 0},
            scale * Vector4(-way.x, 0, -way.y, 0),
            Vector4(place, 1)};
}

}  // namespace

// Each corner replaces two bends of straight edge by a quarter circle: 10 by 6 with a bend of 1
// gives 32 - 8 + 6.28 = 30.28.
float Circuit::Length() const {
    return 2 * (area.size.x + area.size.y) - (8 - 2 * Pi) * bend;
}

// Starts at the west end of the northern straight and takes off straights and corners until the
// rest fits into one. distance mustn't be negative; beyond a full length it goes round again. On
// 10 by 6 around the origin with a bend of 1, the first straight is 8 long and ends at (4, 3), so
// a distance of 2 gives (-2, 3).
Circuit::Step Circuit::At(float distance) const {
    const Vector2 straight = area.size - 2 * bend;
    for (int side = 0;; side = (side + 1) % 4) {
        const Vector2 ahead = Headings[side], inwards = Headings[(side + 1) % 4];
        const float length = straight[side % 2];
        const Vector2 end = area.Center() + (ahead * straight - inwards * (straight + 2 * bend)) / 2.0f;
        if (distance <= length) return {end - ahead * (length - distance), ahead};
        distance -= length;
        const float turn = Pi / 2 * bend;
        // With a bend of 0 turn is 0 as well, and the division by bend is never reached.
        if (distance < turn) {
            const float angle = distance / bend, sine = std::sin(angle), cosine = std::cos(angle);
            return {end + bend * (ahead * sine + inwards * (1 - cosine)), ahead * cosine + inwards * sine};
        }
        distance -= turn;
    }
}

void CityLife::Build(const CityPlan& plan, const std::vector<PlacedThing>& citizens) {
    travellers.clear();
    people.clear();
    looks.clear();
    for (int look = 0; look < CitizenLooks; ++look) looks.push_back(LoadCitizen(look));
    AddTraffic(plan);
    for (const CityPlan::Scatter& scatter : plan.scatters) {
        if (scatter.way == CityPlan::Scatter::Way::Around) AddJourney(plan, scatter);
    }
    Random random(std::ssize(citizens));
    for (const PlacedThing& citizen : citizens) {
        people.push_back(
            {.look = random.Range(0, CitizenLooks),
             .habit = {.kind = citizen.reach > 0 ? CitizenHabit::Kind::Walks : CitizenHabit::Kind::Looks,
                       .start = random.Range(0.0f, 60.0f),
                       .reach = citizen.reach},
             .home = glm::translate(Matrix4(1), citizen.position) *
                     glm::mat4_cast(FromEuler({0, citizen.turn, 0}))});
    }
}

// Each block has a lane of its own all around it, so nobody ever meets at a crossing.
void CityLife::AddTraffic(const CityPlan& plan) {
    constexpr float Lane = (CityPlan::StreetWidth / 2 + CityPlan::PavementRim) / 2, Speed = 1.3f;
    constexpr std::size_t Buses = 2;
    std::vector<const CityPlan::Block*> blocks;
    for (const CityPlan::Block& block : plan.blocks) {
        const Circuit circuit{Grown(block.area, Lane)};
        bool isStreet = true;
        for (float way = 0; way < circuit.Length(); way += 0.5f) {
            const CityPlan::Surface* surface = plan.SurfaceAt(circuit.At(way).place);
            // One surface other than a road rules the block out; a spot without any surface counts
            // as street.
            isStreet &= !surface || surface->kind == CityPlan::SurfaceKind::Road;
        }
        if (isStreet) blocks.push_back(&block);
    }
    // The rank by distance from the camera's start decides the traffic: if there is a bus model,
    // blocks 1 and 5 get one bus, the others up to 8 two cars, and those beyond one car.
    std::ranges::stable_sort(blocks, {}, [&](const CityPlan::Block* block) {
        return glm::distance(block->area.Center(), plan.cameraStart);
    });
    Random random(std::ssize(blocks));
    for (std::size_t i = 0; i < blocks.size(); ++i) {
        const Circuit circuit{Grown(blocks[i]->area, Lane)};
        const bool isBus = !plan.bus.empty() && i % 4 == 1 && i / 4 < Buses;
        const int count = isBus || i > 8 ? 1 : 2;
        const float start = random.Range(0.0f, circuit.Length());
        for (int car = 0; car < count; ++car) {
            const std::string& model =
                isBus ? plan.bus : plan.cars[random.Range(0, static_cast<int>(plan.cars.size()))];
            // The sign of speed holds the direction alone, and Collect takes the absolute value
            // for the distance. A second car starts 0.4 of the circuit ahead of the first.
            travellers.push_back({.mesh = Model(model),
                                  .circuit = circuit,
                                  .speed = (plan.drivesOnTheLeft ? -1 : 1) * Speed * (isBus ? 0.8f : 1),
                                  .start = start + circuit.Length() * 0.4f * static_cast<float>(car),
                                  .height = CityPlan::RoadLevel});
        }
    }
}

void CityLife::AddJourney(const CityPlan& plan, const CityPlan::Scatter& journey) {
    Random random(std::lround(journey.from.x * 31 + journey.from.y));
    const Vector2 size = journey.to - journey.from;
    const bool isRail = !journey.comesBack, isAfloat = plan.HeightAt(journey.from) < CityPlan::WaterLevel;
    for (int i = 0; i < journey.count; ++i) {
        // On the water and in the air each one keeps a way of its own.
        const float inside =
            isAfloat || journey.height ? random.Range(0.0f, 0.22f) * std::min(size.x, size.y) : 0;
        Circuit circuit{Grown({journey.from, size}, -inside)};
        // Half the shorter side leaves no straight there, so the ends become half circles: 10 by 4
        // has a bend of 2 and two straights of 6.
        circuit.bend = std::min(circuit.area.size.x, circuit.area.size.y) / 2;
        // Four of them start at 0, 0.25, 0.5 and 0.75 of the circuit. Those on rails share one
        // speed and so keep their gaps.
        const float share = static_cast<float>(i) / static_cast<float>(journey.count);
        travellers.push_back({
            .mesh = Model(journey.names[static_cast<std::size_t>(i) % journey.names.size()]),
            .circuit = circuit,
            .speed = journey.speed * (isRail ? 1 : random.Range(0.85f, 1.0f)),
            .start = share * circuit.Length(),
            .height =
                journey.height ? *journey.height + random.Range(-0.5f, 0.5f) : plan.HeightAt(journey.from),
            .scale = journey.scale,
            .manner = journey.height ? Manner::Flies
                      : isAfloat     ? Manner::Sails
                                     : Manner::Drives,
            .comesBack = journey.comesBack,
        });
    }
}

void CityLife::Collect(RenderList& list, const Frustum& seen, const Vector3& eye, const Material& paint,
                       double time) const {
    for (const Traveller& traveller : travellers) {
        const float length = traveller.circuit.Length();
        const float way = Wrapped(traveller.start + time * std::abs(traveller.speed), length);
        // Who doesn't come back is drawn on the first half of the circuit, hidden on the second,
        // and then starts over.
        if (!traveller.comesBack && way > length / 2) continue;
        // A negative speed runs the circuit backwards: after 5 of 30 the place is that at 25, with
        // the heading reversed.
        auto [place, heading] = traveller.circuit.At(traveller.speed < 0 ? length - way : way);
        if (traveller.speed < 0) heading = -heading;
        const Vector3 position = AtHeight(place, traveller.height);
        if (!seen.Meets({position, Vector3(traveller.mesh->GetBounds().Size().z * traveller.scale + 0.5f)}))
            continue;
        Matrix4 matrix = Heading(position, heading, traveller.scale);
        const float own = traveller.start + traveller.circuit.bend;
        if (traveller.manner == Manner::Sails) {
            const float roll = 0.08f * std::sin(Wrapped(time * 1.6 + own, 2 * Pi));
            matrix[0] += matrix[1] * roll;
            matrix[1] -= matrix[0] * roll;
        } else if (traveller.manner == Manner::Flies) {
            // A few strokes, then it glides.
            const float beat = Wrapped(time + own, 5);
            // Six strokes of 0.4 seconds fill the first 2.4 of every 5 seconds. The factor runs
            // between -0.1 and 2.1 and is back at 1 when the gliding begins.
            const float wings = beat < 2.4f ? 1 + 1.1f * std::sin(beat / 2.4f * 12 * Pi) : 1;
            matrix[1] *= wings;
            matrix[3].y += 0.3f * std::sin(Wrapped(time * 0.7 + own, 2 * Pi));
            // Right before the eye, its wings would hide the city: it dwindles as it comes that close.
            const float size = std::clamp(glm::distance(position, eye) / 4 - 1, 0.0f, 1.0f);
            if (size == 0) continue;
            for (int i = 0; i < 3; ++i) matrix[i] *= size;
        }
        list.Add(DrawItem{.mesh = traveller.mesh.get(), .material = &paint, .matrix = matrix});
    }
    for (const Person& person : people) {
        const Vector3 home(person.home[3]);
        // Walkers stray from home by up to reach, so the box has to grow with it.
        if (!seen.Meets({home, Vector3(person.habit.reach + 0.7f)})) continue;
        person.habit.Draw(list, looks[static_cast<std::size_t>(person.look)], paint, person.home, eye, time);
    }
}

}  // namespace Velmora
