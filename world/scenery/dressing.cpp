/*
 * Turns a CityPlan into placed things: houses, plants, street furniture and people. Blocks and
 * lots run first and scatters after them, all adding to one shared list of things, while houses,
 * paths and beds go straight into the merged district models. Only when that list is complete is
 * it sorted by name and number into citizens, copies and district geometry. CityProps and LotProps
 * are a second way in, through the same placing functions. Each step seeds its random numbers from
 * a place in the plan, not from what ran before it.
 */
#include "world/scenery/dressing.h"

#include <map>

#include "art/modelling/models.h"
#include "art/modelling/parts.h"
#include "engine/maths/random.h"
#include "world/scenery/streets.h"

namespace Velmora {

namespace {

using BlockKind = CityPlan::BlockKind;
using Way = CityPlan::Scatter::Way;

constexpr float Pavement = CityPlan::PavementLevel, Lawn = CityPlan::LawnLevel;
constexpr float DistrictSize = 48;
constexpr int ManyCopies = 60;  // from here on a model is worth a draw call of its own
const std::string Passerby(CityPlan::Citizen);

// By place, so that a change in one part of the text leaves the rest of the city as it is.
Random RandomAt(const Vector2& place) {
    // Places count in quarter units: (2.5, -1) gives 10 * 7919 - 4 = 79186. Two places that round
    // to the same quarters get the same sequence.
    return Random(std::lround(place.x * 4) * 7919 + std::lround(place.y * 4));
}

const std::string& Pick(Random& random, const std::vector<std::string>& names) {
    return names[random.Range(0, static_cast<int>(names.size()))];
}

Vector2 PointIn(Random& random, const Rect& area) {
    // Drawn in a statement of their own because C++ leaves the order of function arguments open;
    // inside the call, x and z could change places between compilers.
    const float x = random.Value(), z = random.Value();
    return area.position + area.size * Vector2(x, z);
}

// Tests a point against the ground that scatter.on asks for. With a bank 4 wide and scale 1 the
// margin is 0.6, so beach things stand between 2.2 and 3.4 from the water and land things beyond
// 4.6, which leaves a bare strip between the two. A name other than the three tested is treated as
// land.
bool IsFree(const CityPlan& plan, const CityPlan::Scatter& scatter, const Vector2& point) {
    const float margin = 0.6f * scatter.scale;
    if (scatter.on == "Boardwalk") {
        const CityPlan::Surface* surface = plan.SurfaceAt(point, -0.3f);
        return surface && surface->kind == CityPlan::SurfaceKind::Boardwalk;
    }
    if (plan.BlockAt(point, CityPlan::StreetWidth + margin) || plan.SurfaceAt(point, margin + 0.4f))
        return false;
    const float inland = plan.DistanceFromWater(point), bank = plan.BankAt(point).width;
    if (scatter.on == "Water") return inland < -2;
    return scatter.on == "Beach" ? inland > 2.2f && inland < bank - margin : inland > bank + margin;
}

// Many things on the land gather in woods, with clearings between them.
bool IsClearing(const CityPlan::Scatter& scatter, const Vector2& point) {
    // Small groups and those not on land are never thinned. For the others the product of two bent
    // waves has to reach 0.25, and as it rests on the place alone, all big groups share the same
    // woods and clearings. At the origin both sines are 0, so that is a clearing.
    if (scatter.count < 100 || scatter.on != "Land") return false;
    return std::sin(point.x * 0.21f + 2 * std::sin(point.y * 0.13f)) *
               std::sin(point.y * 0.24f + std::sin(point.x * 0.1f)) <
           0.25f;
}

// Way::Within draws random points and drops the unsuitable ones; the other ways walk the straight
// line between the two ends, where no test applies. Spacing holds within one scatter, not between
// two.
void Scatter(const CityPlan& plan, const CityPlan::Scatter& scatter, std::vector<PlacedThing>& things) {
    Random random = RandomAt(scatter.from + scatter.to * 3.0f + static_cast<float>(scatter.count));
    const float room = scatter.on == "Beach" ? 1.3f : 0.65f;
    std::vector<Vector2> taken;
    // Twenty tries for each wanted thing bound the search, so a crowded area ends up with fewer
    // things instead of looping on. On a line each try succeeds, which makes tries the index: with
    // a count of 5 the points lie at 0, 0.25, 0.5, 0.75 and 1 of the way.
    for (int tries = 0; std::ssize(taken) < scatter.count && tries < scatter.count * 20; ++tries) {
        Vector2 point =
            glm::mix(scatter.from, scatter.to,
                     static_cast<float>(tries) / static_cast<float>(std::max(scatter.count - 1, 1)));
        float scale = scatter.scale;
        if (scatter.way == Way::Within) {
            point = PointIn(random, {scatter.from, scatter.to - scatter.from});
            const auto isNear = [&](const Vector2& other) {
                return glm::distance(point, other) < room * scale;
            };
            if (IsClearing(scatter, point) || !IsFree(plan, scatter, point) ||
                std::ranges::any_of(taken, isNear))
                continue;
            if (scatter.on == "Land") scale *= random.Range(0.8f, 1.25f);
        }
        taken.push_back(point);
        const float turn = scatter.turn ? *scatter.turn : random.Range(0.0f, 360.0f);
        things.push_back({Pick(random, scatter.names), AtHeight(point, plan.HeightAt(point)), turn, scale});
    }
}

// Lamps at the corners, trees where they hide nothing, a bench and people.
void LinePavement(const CityPlan& plan, const Rect& block, const std::vector<std::string>& people,
                  bool hasTrees, std::vector<PlacedThing>& things) {
    Random random = RandomAt(block.position);
    const Rect line = Grown(block, -0.38f);
    const Vector2 low = line.Min(), high = line.Max();
    const auto put = [&](const std::string& name, float x, float z, float turn = 0, float scale = 1) {
        things.push_back({name, {x, Pavement, z}, turn, scale});
    };
    for (const float x : {low.x + 0.1f, high.x - 0.1f}) put("Lamp", x, low.y + 0.1f);
    if (hasTrees) {
        for (const float x : Spread(low.x, high.x, 1.9f))
            put(plan.streetTree, x, high.y, random.Range(0.0f, 360.0f), random.Range(0.85f, 1.05f));
        for (const float z : Spread(low.y + 1, high.y - 0.8f, 1.9f))
            put(plan.streetTree, low.x + 0.15f, z, random.Range(0.0f, 360.0f), random.Range(0.75f, 0.95f));
        put("Bench", line.Center().x, low.y + 0.1f);
    }
    // Not points but pairs: x is where the person stands and y the turn in degrees.
    for (const Vector2& side : {Vector2(low.x - 0.2f, 180), Vector2(high.x + 0.12f, 0)})
        put(Pick(random, people), side.x, random.Range(low.y + 1, high.y - 1), side.y);
    put(Pick(random, people), line.Center().x + random.Range(0.7f, 2.2f), low.y - 0.1f,
        random.Value() < 0.5f ? 90 : -90);
}

// Works once: Dress adds to things and districts without clearing them, so a second call on the
// same object would double the city.
class Dresser {
public:
    Dresser(const CityPlan& plan, int detail) : plan(plan), detail(detail) {}

    Dressing Dress() {
        for (const CityPlan::Block& block : plan.blocks) Fill(block);
        for (const CityPlan::Lot& lot : plan.lots) PlantAround(lot);
        for (const CityPlan::Scatter& scatter : plan.scatters) {
            if (!scatter.isProp && scatter.way != Way::Around) Scatter(plan, scatter, things);
        }
        // Counted over the whole list first, since one name can come from blocks, lots and
        // scatters. 59 pieces of a name are merged into the districts; at 60 all of them become
        // copies.
        std::map<std::string, int> counts;
        for (const PlacedThing& thing : things) ++counts[thing.name];
        Dressing dressing;
        for (const PlacedThing& thing : things) {
            // Has to come before the test on numbers, or a city with 60 people would file them as
            // copies.
            if (thing.name == Passerby) {
                dressing.citizens.push_back(thing);
                dressing.citizens.back().reach = FreeWay(thing);
                continue;
            }
            if (counts[thing.name] >= ManyCopies) {
                dressing.copies.push_back(thing);
                continue;
            }
            ModelBuilder& model = DistrictAt({thing.position.x, thing.position.z});
            const auto placed = model.At(thing.position, thing.turn, thing.scale);
            // Each name that reaches this point needs an entry in ModelRecipes, as the search
            // result is used without a test. placed has to live until the build is done, for the
            // model builds relative to it.
            std::ranges::find(ModelRecipes(), thing.name, &ModelRecipe::name)->build(model.Bevel(0.03f));
        }
        for (auto& [place, model] : districts) dressing.districts.push_back(model.Build("District", 0.14f));
        return dressing;
    }

private:
    // How far somebody can walk to both sides. Two in five stand and look around.
    float FreeWay(const PlacedThing& citizen) {
        constexpr float Longest = 2.4f, Shortest = 0.5f, Width = 0.3f;
        random = RandomAt({citizen.position.x, citizen.position.z});
        if (random.Value() < 0.4f) return 0;
        const Vector3 way = FromEuler({0, citizen.turn, 0}) * Forward;
        float reach = random.Range(0.6f, 1.0f) * Longest;
        for (const PlacedThing& other : things) {
            const Vector3 gap = other.position - citizen.position;
            if (other.name == Passerby || std::abs(gap.x) > Longest + 1 || std::abs(gap.z) > Longest + 1)
                continue;
            const float along = std::abs(glm::dot(gap, way));
            // way has length 1, so by Pythagoras this is the squared distance from the walking
            // line. A lamp 1.5 ahead and 0.2 aside gives 2.29 - 2.25 = 0.04, below 0.09, and cuts
            // the reach to 1.2. The sign of along is dropped because the walk goes both ways.
            if (glm::length(gap) * glm::length(gap) - along * along < Width * Width)
                reach = std::min(reach, along - Width);
        }
        // Both turning points, each 0.1 further on, must lie within 0.03 of the citizen's own
        // height. The loop pulls them in by 0.2 at a time.
        const auto isLevel = [&](float distance) {
            const Vector3 place = citizen.position + way * distance;
            return std::abs(plan.HeightAt({place.x, place.z}) - citizen.position.y) < 0.03f;
        };
        while (reach > Shortest && !(isLevel(reach + 0.1f) && isLevel(-reach - 0.1f))) reach -= 0.2f;
        return reach > Shortest ? reach : 0;
    }

    ModelBuilder& DistrictAt(const Vector2& point) {
        // The outer ones reach to the end of the world.
        const Vector2Int cell = glm::clamp(Vector2Int(glm::round(point / DistrictSize)), -1, 1);
        // Makes the builder at the first call for a cell. References stay valid when more
        // districts follow, because std::map does not move its elements; callers keep them through
        // a whole block.
        return districts.try_emplace({cell.x, cell.y}, detail).first->second;
    }

    void Put(const std::string& name, const Vector2& point, float turn = 0, float scale = 1) {
        things.push_back({name, AtHeight(point, Lawn), turn, scale});
    }
    void Plant(const Vector2& point) {
        const float turn = random.Range(0.0f, 360.0f), scale = random.Range(0.85f, 1.3f);
        Put(Pick(random, plan.trees), point, turn, scale);
    }

    void Fill(const CityPlan::Block& block) {
        random = RandomAt(block.area.Center());
        const Rect inner = Grown(block.area, -CityPlan::PavementWidth);
        if (block.kind == BlockKind::Lot) return;
        LinePavement(plan, block.area, {Passerby}, false, things);
        if (block.kind == BlockKind::Houses) AddHouses(inner);
        if (block.kind == BlockKind::Town) AddTerraces(inner);
        if (block.kind == BlockKind::Park) AddPark(inner);
        if (block.kind == BlockKind::Meadow) AddMeadow(inner);
        if (block.kind == BlockKind::Square) AddSquare(inner);
        if (block.kind == BlockKind::Parking) AddParking(inner);
    }

    void AddHouses(const Rect& area) {
        ModelBuilder& model = DistrictAt(area.Center());
        for (const bool isNorth : {false, true}) {
            for (const float x : Spread(area.Min().x, area.Max().x, 2.3f)) {
                const Vector2 place(x, isNorth ? area.Max().y - 1.2f : area.Min().y + 1.2f);
                const auto placed = model.At(AtHeight(place, Lawn), isNorth ? 180 : 0);
                const float width = random.Range(1.35f, 1.75f), depth = random.Range(1.15f, 1.4f);
                model.Paint(Palette::Stone).Plate({-width * 0.22f, 0.012f, -0.9f}, {0.3f, 0.65f});
                TownHouses::Detached(model, plan.architecture, {width, depth}, random);
            }
        }
        const Rect gardens{area.position + Vector2(0.4f, 2.4f), area.size - Vector2(0.8f, 4.8f)};
        // One plant for each 2.8 square units, rounded up: gardens of 10 by 2 give 7.14 and thus 8
        // plants. On a shallow block the depth goes negative, yet PointIn still hits the strip
        // between the rows: with 4 in all it runs from 2.4 back to 1.6.
        for (float count = gardens.size.x * std::max(gardens.size.y, 1.0f) / 2.8f; count > 0; --count)
            Plant(PointIn(random, gardens));
    }

    void AddTerraces(const Rect& area) {
        constexpr float Depth = 1.6f;
        ModelBuilder& model = DistrictAt(area.Center());
        for (int side = 0; side < 4; ++side) {
            const auto turned = model.At(AtHeight(area.Center(), Pavement), 90 * static_cast<float>(side));
            // The rows in the east and the west fill the gap between the two others.
            const float length = side % 2 ? area.size.y - 2 * Depth : area.size.x;
            if (length < 1.2f) continue;
            const std::vector<float> places = Spread(-length / 2, length / 2, 1.6f);
            for (const float x : places) {
                // Half the extent across this row, less half the house depth, brings the outer
                // walls flush with the edge of the area. In one of 10 by 8 that is z = -3.2 for
                // the long rows and -4.2 for the two between them.
                const auto placed = model.At({x, 0, (Depth - area.size[1 - side % 2]) / 2});
                const float width = length / static_cast<float>(places.size());
                TownHouses::Terraced(model, plan.architecture, {width - 0.02f, Depth}, random);
            }
        }
        const Rect court = Grown(area, -Depth - 0.6f);
        if (std::min(court.size.x, court.size.y) < 0.5f) return;
        AddSlab(model.Paint(Palette::Grass), Grown(court, 0.4f), 0.2f, Lawn);
        for (const float x : Spread(court.Min().x, court.Max().x, 1.3f)) Plant({x, court.Center().y});
    }

    void AddPark(const Rect& area) {
        ModelBuilder& model = DistrictAt(area.Center());
        const Vector2 middle = area.Center();
        const float radius = std::min(area.size.x, area.size.y) * 0.27f;
        model.Paint(Palette::Sand).Plate(AtHeight(middle, Lawn + 0.012f), {area.size.x, 0.6f});
        model.Plate(AtHeight(middle, Lawn + 0.012f), {0.6f, area.size.y});
        model.Cylinder(AtHeight(middle, Lawn), radius, 0.016f, -1, 28);
        Put("Fountain", middle, 45, radius * 0.62f);
        for (int quarter = 0; quarter < 4; ++quarter) {
            const Vector2 side(quarter % 2 ? 1 : -1, quarter / 2 ? 1 : -1);
            const Vector2 corner = middle + side * (area.size / 2.0f - 0.7f);
            Plant(corner);
            Plant(corner - Vector2(side.x * 1.3f, -side.y * 0.1f));
            Plant(corner - Vector2(-side.x * 0.1f, side.y * 1.2f));
            Parts::Flowers(model, AtHeight(middle + side * Vector2(0.85f, radius + 0.6f), Lawn), {0.7f, 0.7f},
                           quarter % 3 ? Palette::Pink : Palette::Yellow);
            Put(Passerby, middle + side * Vector2(radius + 0.5f, 0.1f), side.x * 90);
            Put("Bench", middle + side * Vector2(radius + 0.9f, 0.5f), side.y > 0 ? 0 : 180);
        }
    }

    void AddMeadow(const Rect& area) {
        const Rect inner = Grown(area, -0.6f);
        const Vector2 pond = glm::mix(inner.Center(), PointIn(random, inner), 0.35f);
        ModelBuilder& model = DistrictAt(area.Center());
        const Rect water{pond - Vector2(1.5f, 1), {3, 2}};
        AddSlab(model.Paint(Palette::Sand), Grown(water, 0.2f), 1.15f, Lawn + 0.012f);
        AddSlab(model.Paint(Palette::Water, 0.3f), water, 0.95f, Lawn + 0.024f);
        // About one thing for each 1.3 square units; those that hit the pond are dropped, not
        // drawn again. Of each twelve indices four become trees, two bushes (4 and 8) and six
        // daisies.
        for (int i = 0; i < static_cast<int>(inner.size.x * inner.size.y / 1.3f); ++i) {
            const Vector2 point = PointIn(random, inner);
            if (Grown(water, 0.6f).Contains(point)) continue;
            if (i % 3 == 0)
                Plant(point);
            else
                Put(i % 4 ? "Daisies" : "Bush", point, random.Range(0.0f, 360.0f), 1.3f);
        }
    }

    void AddSquare(const Rect& area) {
        ModelBuilder& model = DistrictAt(area.Center());
        const float radius = std::min(area.size.x, area.size.y) / 2 - 0.3f;
        for (int ring = 0; ring < 4; ++ring) {
            const auto step = static_cast<float>(ring);
            model.Bevel(0).Paint(ring % 2 ? Color::FromHex(0xE3B58F) : Palette::Cream);
            model.Cylinder(AtHeight(area.Center(), Lawn), radius * (1 - 0.22f * step), 0.008f * (step + 1),
                           -1, 32);
        }
        const Rect line = Grown(area, -0.45f);
        for (const float x : {line.Min().x, line.Max().x}) {
            const float depth = std::min(line.size.y - 3.2f, 2.0f);
            Parts::Flowers(model.Bevel(0.03f), {x, Lawn, line.Center().y}, {0.45f, depth}, Palette::Coral);
            for (const float side : {-1.0f, 1.0f})
                Put("Bench", {x, line.Center().y + side * (depth / 2 + 0.5f)},
                    x < line.Center().x ? -90 : 90);
        }
        for (const float x : {line.Min().x, line.Max().x}) {
            for (const float z : {line.Min().y, line.Max().y}) {
                // A rectangle without size, grown by 0.36, makes a square of 0.72 around the
                // corner. Its thickness equals its height above the lawn, so the sides end at the
                // ground.
                AddSlab(model.Paint(Palette::Leaf), Grown({{x, z}, {0, 0}}, 0.36f), 0.3f, Lawn + 0.05f,
                        0.05f);
                Put(plan.streetTree, {x, z}, random.Range(0.0f, 360.0f));
            }
        }
        for (const float x : Spread(line.Min().x + 0.6f, line.Max().x - 0.6f, 1.2f)) {
            if (random.Value() < 0.5f)
                Parts::Parasol(model, {x, Lawn, line.Min().y},
                               x > line.Center().x ? Palette::Red : Palette::Teal);
            else
                Put(Passerby, {x, line.Min().y + random.Value() * 0.4f}, random.Range(0.0f, 360.0f));
        }
    }

    void AddParking(const Rect& area) {
        ModelBuilder& model = DistrictAt(area.Center());
        for (const float z : Spread(area.Min().y, area.Max().y, 2)) {
            for (const float x : Spread(area.Min().x + 0.5f, area.Max().x - 0.2f, 0.7f)) {
                model.Paint(Palette::Paper).Plate({x - 0.35f, Lawn + 0.012f, z}, {0.05f, 1.1f});
                if (random.Value() < 0.55f)
                    Put(Pick(random, plan.cars), {x, z}, random.Value() < 0.5f ? 0 : 180);
            }
        }
    }

    // Where a block is larger than its lot.
    void PlantAround(const CityPlan::Lot& lot) {
        random = RandomAt(lot.Center());
        const Rect lawn = Grown(lot.block, -CityPlan::PavementWidth);
        for (const float x : Spread(lawn.Min().x, lawn.Max().x, 1.1f)) {
            for (const float z : Spread(lawn.Min().y, lawn.Max().y, 1.0f)) {
                if (Grown(lot.Area(), 0.2f).Contains({x, z})) continue;
                if (z > lot.Area().Min().y)
                    Plant({x, z});
                else
                    Put(random.Value() < 0.6f ? "Bush" : "Daisies", {x, z}, random.Range(0.0f, 360.0f), 1.2f);
            }
        }
        // Lots with cells get their lamps, trees and people from LotProps, so lining the pavement
        // here too would double them.
        if (!lot.cells.empty()) {
            for (const float side : {-1.0f, 1.0f}) {
                const Vector3 bed(lot.Center().x + side * (lot.block.size.x / 4 + 0.2f), Pavement,
                                  lot.block.Min().y + 0.58f);
                Parts::Flowers(DistrictAt(lot.Center()), bed, {1.1f, 0.26f},
                               side < 0 ? Palette::Pink : Palette::Yellow);
            }
        } else {
            LinePavement(plan, lot.block, {Passerby}, false, things);
        }
    }

    const CityPlan& plan;
    const int detail;
    // Shared by the Add methods and Plant. Fill, PlantAround and FreeWay seed it before the first
    // draw, so nothing is drawn from the 0.
    Random random{0};
    std::vector<PlacedThing> things;
    std::map<std::pair<int, int>, ModelBuilder> districts;
};

}  // namespace

Dressing DressCity(const CityPlan& plan, int detail) {
    return Dresser(plan, detail).Dress();
}

std::vector<PlacedThing> CityProps(const CityPlan& plan) {
    std::vector<PlacedThing> props;
    for (const CityPlan::Scatter& scatter : plan.scatters) {
        if (scatter.isProp) Scatter(plan, scatter, props);
    }
    return props;
}

// Empty for a lot without cells, whose pavement PlantAround fills. Strollers are listed twice and
// so make up about half of the people.
std::vector<PlacedThing> LotProps(const CityPlan& plan, const CityPlan::Lot& lot) {
    std::vector<PlacedThing> props;
    if (!lot.cells.empty())
        LinePavement(plan, lot.block, {"Stroller", "Stroller", "Jumper", "Gazer"}, true, props);
    return props;
}

}  // namespace Velmora
