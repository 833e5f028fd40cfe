/*
 * Builds the land and the water as two meshes by drawing cross-sections along the shorelines of
 * the plan. CutOf lists the points of a bank from the water inland. Sweep repeats a cut at each of
 * its x columns, shifted to where the shoreline runs there, and joins neighbouring columns with
 * triangles. Land and water start from the same lines but are swept in opposite directions, so
 * they meet at the edge.
 */
#include "world/scenery/terrain.h"

#include "engine/graphics/mesh.h"
#include "engine/graphics/shapes/palette.h"
#include "world/scenery/city_plan.h"

namespace Velmora {

using namespace Palette;

namespace {

constexpr float Reach = 600;
constexpr float Land = CityPlan::LandLevel, WaterLevel = CityPlan::WaterLevel;

// A point of the cut across a bank or the water.
struct CutPoint {
    // Counted along the direction given to Sweep::Add: inland for a bank, outwards for water.
    // Negative values reach past the edge to the other side.
    float distance;  // from the water's edge
    float height;
    Color color;
    bool isGrass = false;
    bool isWall = false;
};

// Draws a cut along the x axis, finely where the player can come close.
class Sweep {
public:
    Sweep() {
        // Steps are 60 far out, 10 nearer and 2 in the middle. They land exactly on 240 and 600,
        // so the last column lies at Reach itself.
        for (float x = -Reach; x <= Reach; x += std::abs(x) < 110 ? 2 : std::abs(x) < 240 ? 10 : 60)
            columns.push_back(x);
    }

    // Surf reaches the less far from the shore, the greater the calm.
    void Add(const std::vector<CutPoint>& cut, const Curve& line, float direction, float calm = 1) {
        const auto first = static_cast<std::uint32_t>(vertices.size());
        const auto rows = static_cast<std::uint32_t>(cut.size());
        for (const float x : columns) {
            const float edge = line.At(x);
            for (const CutPoint& stop : cut) {
                const Vector3 place(x, stop.height, edge + stop.distance * direction);
                vertices.push_back({.position = place,
                                    .normal = stop.isWall ? Forward * -direction : Up,
                                    .uv = {0, stop.distance * calm},
                                    .color = stop.isGrass ? GrassAt(place) : stop.color});
            }
        }
        for (std::uint32_t column = 0; column + 1 < columns.size(); ++column) {
            for (std::uint32_t row = 0; row + 1 < rows; ++row) {
                // Vertices lie column by column. With first 0 and 4 rows, column 1 and row 2 give
                // a = 6, b = 7, c = 10 and d = 11. A negative direction mirrors the strip, so b
                // and c change places to keep the triangles facing the same way.
                const std::uint32_t a = first + column * rows + row, d = a + rows + 1;
                std::uint32_t b = a + 1, c = a + rows;
                if (direction < 0) std::swap(b, c);
                indices.insert(indices.end(), {a, b, d, a, d, c});
            }
        }
    }

    // Moves the vertices and indices out, so a Sweep is good for one mesh.
    std::shared_ptr<Mesh> Build(std::string name) {
        return std::make_shared<Mesh>(std::move(name), std::move(vertices), std::move(indices));
    }

private:
    static Color GrassAt(const Vector3& place) {
        const float patch = std::sin(place.x * 0.11f + 2 * std::sin(place.z * 0.07f)) *
                            std::sin(place.z * 0.13f + 2 * std::sin(place.x * 0.05f));
        return Lerp(Color::FromHex(0x72B562), Color::FromHex(0xA6CF70), 0.5f + 0.5f * patch);
    }

    std::vector<float> columns;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
};

std::vector<CutPoint> CutOf(const CityPlan::Bank& bank) {
    std::vector<CutPoint> cut;
    if (bank.kind == CityPlan::BankKind::Beach) {
        const Color wet = Color::FromHex(0xD9B982), dry = Color::FromHex(0xF8E2B0);
        // The first two points cross the water level at distance 0: the sand rises 0.26 over 1.3,
        // and 0.12 of that takes 0.6. Points must lead steadily inland, which needs a width above
        // 2.6.
        cut = {{-0.6f, WaterLevel - 0.12f, wet},
               {0.7f, WaterLevel + 0.14f, wet},
               {1.1f, Land - 0.2f, Sand},
               {2.2f, Land, dry},
               {bank.width - 0.4f, Land, Sand}};
    } else {
        const Color wall = Color::FromHex(0xC9B9A0);
        const float top = Land + 0.02f;  // below the roads that cross it
        // Points at the same distance are repeated because each vertex has one normal and one
        // colour; this keeps the edge between wall and top sharp.
        cut = {{0, WaterLevel - 0.1f, Shaded(wall), false, true},
               {0, top, wall, false, true},
               {0, top, Cream},
               {0.2f, top, Cream},
               {0.2f, Land, Stone},
               {bank.width - 0.02f, Land, Stone}};
    }
    // Grass is coloured per vertex, so the patches need close rows near the bank. From a width of
    // 5 the rows run 5, 11 and so on to 155, then 275, 395 and 515.
    for (float distance = bank.width; distance < Reach; distance += distance < 150 ? 6 : 120)
        cut.push_back({distance, Land, Grass, true});
    return cut;
}

}  // namespace

std::shared_ptr<Mesh> MakeLandMesh(const CityPlan& plan) {
    Sweep land;
    land.Add(CutOf(plan.northBank), plan.northBank.line, 1);
    if (plan.southBank) land.Add(CutOf(*plan.southBank), plan.southBank->line, -1);
    return land.Build("Land");
}

std::shared_ptr<Mesh> MakeWaterMesh(const CityPlan& plan) {
    Sweep water;
    const auto stop = [](float distance, std::uint32_t color, float sunk = 0) {
        return CutPoint{distance, WaterLevel - sunk, Color::FromHex(color)};
    };
    if (plan.southBank) {
        // The wide part lies a little lower, so that the southern shallows cover it whatever the river's width.
        const std::vector<CutPoint> shallows = {stop(-0.5f, 0x74CFE0), stop(0, 0x74CFE0),
                                                stop(2.5f, 0x47A9D6)};
        constexpr float Calm = 3;
        water.Add(shallows, plan.northBank.line, -1, Calm);
        water.Add(shallows, plan.southBank->line, 1, Calm);
        // Starts 0.1 before the northern shallows end, so no gap opens. With the 2.5 of the
        // southern shallows it fills a river up to 42.5 wide.
        water.Add({stop(2.4f, 0x47A9D6, 0.02f), stop(40, 0x47A9D6, 0.02f)}, plan.northBank.line, -1, Calm);
    } else {
        water.Add({stop(-0.5f, 0xA8EBDD), stop(0, 0xA8EBDD), stop(2, 0x6EDBDB), stop(7, 0x41BFE0),
                   stop(20, 0x35A2DE), stop(60, 0x3490D8), stop(Reach, 0x3490D8)},
                  plan.northBank.line, -1);
    }
    return water.Build("Water");
}

}  // namespace Velmora
