/*
 * Builds the ground of the whole city as one mesh: streets and pavements around the blocks, road
 * markings, then surfaces such as bridges, fields and rails. MakeStreetMesh sends a single
 * ModelBuilder through these steps. Thin offsets in height, not the order of the calls, decide
 * what shows on top, so a new layer needs a level of its own. Surfaces and crossings are built
 * through Lengthwise, in a frame turned along them, while blocks and dashes use city coordinates.
 * Spread and AddSlab serve the dressing of the city too.
 */
#include "world/scenery/streets.h"

#include "engine/graphics/shapes/palette.h"
#include "world/scenery/city_plan.h"

namespace Velmora {

using namespace Palette;

namespace {

using BlockKind = CityPlan::BlockKind;
using SurfaceKind = CityPlan::SurfaceKind;

constexpr float Road = CityPlan::RoadLevel, Paintwork = Road + 0.015f, Street = CityPlan::StreetWidth,
                Rim = CityPlan::PavementRim;
constexpr Color Tarmac = Color::FromHex(0xAAA5A8);
constexpr Color Kerb = Color::FromHex(0xF6F0E4);
constexpr Color Slabs = Color::FromHex(0xE4D9C6);

void Fill(ModelBuilder& m, const Rect& area, float height) {
    m.Plate(AtHeight(area.Center(), height), area.size);
}

// A rectangle seen along one of its sides: +z is that way, the origin its middle.
struct Lengthwise {
    Lengthwise(ModelBuilder& model, const Rect& area, bool alongX)
        : placed(model.At(AtHeight(area.Center(), 0), alongX ? 90 : 0)),
          length(alongX ? area.size.x : area.size.y),
          width(alongX ? area.size.y : area.size.x) {}

    std::vector<float> Every(float step) const { return Spread(-length / 2, length / 2, step); }

    // Keeps the model in this frame while the object lives, so whatever is drawn in city
    // coordinates has to wait until it is gone.
    ModelBuilder::Placed placed;
    float length, width;
};

// Each block brings the street around it. From the outside in, the layers shrink and rise: the
// kerb shows 0.3 beyond the tarmac, and 0.11 beyond the slabs of the pavement.
void AddBlock(ModelBuilder& m, const CityPlan::Block& block) {
    AddSlab(m.Paint(Kerb), Grown(block.area, Street + 0.3f), 1.3f, Road - 0.02f);
    AddSlab(m.Paint(Tarmac), Grown(block.area, Street), 1, Road);
    const Rect pavement = Grown(block.area, Rim);
    AddSlab(m.Paint(Kerb), pavement, 0.85f, CityPlan::PavementLevel - 0.012f, 0.1f);
    AddSlab(m.Paint(Slabs), Grown(pavement, -0.11f), 0.75f, CityPlan::PavementLevel);
    // A Town block keeps its slabs here, as AddTerraces builds up to the edge and lays grass in
    // the court itself.
    const Rect inner = Grown(block.area, -CityPlan::PavementWidth);
    if (block.kind == BlockKind::Square) {
        AddSlab(m.Paint(Color::FromHex(0xEBCFA6)), inner, 0.4f, CityPlan::LawnLevel);
    } else if (block.kind == BlockKind::Parking) {
        AddSlab(m.Paint(Lightened(Tarmac, 0.15f)), inner, 0.2f, CityPlan::LawnLevel);
    } else if (block.kind != BlockKind::Town) {
        AddSlab(m.Paint(Color::FromHex(0x86C862)), inner, 0.25f, CityPlan::LawnLevel, 0.03f);
    }
}

// On the south and the east side of each block, from kerb to kerb, where a pavement lies across the street.
std::vector<Rect> FindCrossings(const CityPlan& plan) {
    std::vector<Rect> crossings;
    for (const CityPlan::Block& block : plan.blocks) {
        const Vector2 low = block.area.Min(), high = block.area.Max();
        constexpr float Length = Street - 2 * Rim;
        for (const Rect& crossing : {Rect{{low.x + 0.6f, low.y - Street + Rim}, {0.7f, Length}},
                                     Rect{{high.x - 1.3f, low.y - Street + Rim}, {0.7f, Length}},
                                     Rect{{high.x + Rim, low.y + 0.6f}, {Length, 0.7f}}}) {
            // Exact comparison works since the size was copied from Length itself. It would mix up
            // the sides only if Length were 0.7, the width of a crossing.
            const Vector2 away = crossing.size.x == Length ? Vector2(1, 0) : Vector2(0, -1);
            // The crossing's middle is the middle of the street, so this point lies 0.7 past its
            // far side. A crossing is kept if a block or a boardwalk is there to receive it.
            const Vector2 beyond = crossing.Center() + away * (Street / 2 + 0.7f);
            const CityPlan::Surface* surface = plan.SurfaceAt(beyond);
            if (plan.BlockAt(beyond, -0.6f) || (surface && surface->kind == SurfaceKind::Boardwalk))
                crossings.push_back(crossing);
        }
    }
    return crossings;
}

void AddMarkings(ModelBuilder& m, const CityPlan& plan) {
    constexpr float Spacing = 1.1f;
    const std::vector<Rect> crossings = FindCrossings(plan);
    m.Paint(Paper);
    for (const Rect& crossing : crossings) {
        const Lengthwise across(m, crossing, crossing.size.x > crossing.size.y);
        for (const float z : across.Every(0.33f)) m.Plate({0, Paintwork, z * 0.94f}, {across.width, 0.17f});
    }
    // Dashes keep to one pattern in the whole city, so those of facing blocks lie exactly on each other.
    for (const CityPlan::Block& block : plan.blocks) {
        const Rect line = Grown(block.area, Street / 2);
        for (int axis = 0; axis < 2; ++axis) {
            // Multiples count from the city's origin. For a block from 2 to 10, 2.4 / 1.1 rounds
            // up to 3, so the dashes lie at 3.3, 4.4 and so on to 8.8, the last below 9.6.
            const float first = std::ceil((block.area.Min()[axis] + 0.4f) / Spacing);
            for (float i = first; i * Spacing < block.area.Max()[axis] - 0.4f; ++i) {
                // Only the coordinate along the axis gets replaced; the other one stays on the
                // centre line of the street on either side of the block.
                for (Vector2 dash : {line.Min(), line.Max()}) {
                    dash[axis] = i * Spacing;
                    const auto covers = [&](const Rect& crossing) {
                        return Grown(crossing, 0.4f).Contains(dash);
                    };
                    if (std::ranges::none_of(crossings, covers))
                        m.Plate(AtHeight(dash, Paintwork),
                                axis ? Vector2(0.07f, 0.5f) : Vector2(0.5f, 0.07f));
                }
            }
        }
    }
}

void AddRoad(ModelBuilder& m, const Lengthwise& road) {
    m.Paint(Kerb).Plate({0, Road - 0.02f, 0}, {road.width + 0.6f, road.length});
    m.Paint(Tarmac).Plate({0, Road, 0}, {road.width, road.length});
    for (const float z : road.Every(1.1f)) m.Paint(Paper).Plate({0, Paintwork, z}, {0.07f, 0.5f});
}

// The deck reaches 0.55 past the road on each side, so the parapets, which end at 0.45 + 0.08 =
// 0.53, still stand on it.
void AddBridge(ModelBuilder& m, const Lengthwise& bridge) {
    AddRoad(m, bridge);
    m.Paint(Sand).Box({0, Road - 0.25f, 0}, {bridge.width + 1.1f, 0.21f, bridge.length});
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * (bridge.width / 2 + 0.45f);
        m.Paint(Cream).Box({x, Road - 0.05f, 0}, {0.16f, 0.3f, bridge.length - 0.4f});
        for (const float z : bridge.Every(2.8f)) {
            m.Paint(Sand).Cylinder({x, CityPlan::WaterLevel - 0.1f, z}, 0.36f, 0.9f, 0.26f, 8);
            m.Paint(Gold, 0.2f).Ball({x, 0.2f, z}, Vector3(0.2f), 8);
        }
    }
}

void AddBoardwalk(ModelBuilder& m, const Lengthwise& walk) {
    const float top = CityPlan::PavementLevel;
    m.Paint(Brown).Box({0, top - 0.16f, 0}, {walk.width + 0.06f, 0.145f, walk.length + 0.06f});
    int plank = 0;
    for (const float z : walk.Every(0.42f)) {
        // Multiplying by 7 modulo 4 runs through 0, 3, 2, 1, so neighbouring planks differ: they
        // are 0, 0.18, 0.12 and 0.06 lighter.
        m.Paint(Lightened(Color::FromHex(0xD2A36F), 0.06f * static_cast<float>(plank++ * 7 % 4)));
        m.Plate({0, top, z}, {walk.width, 0.385f});
    }
    for (const float z : walk.Every(1.8f)) {
        for (const float x : {-walk.width / 2, walk.width / 2})
            m.Paint(Paper).Cylinder({x, CityPlan::WaterLevel - 0.1f, z}, 0.075f, 0.85f, -1, 6);
    }
}

void AddRails(ModelBuilder& m, const Lengthwise& track) {
    m.Paint(Color::FromHex(0xBDB3A6)).Plate({0, Road + 0.03f, 0}, {track.width, track.length});
    for (const float z : track.Every(0.45f)) m.Paint(Brown).Plate({0, Road + 0.045f, z}, {0.95f, 0.17f});
    for (const float x : {-0.25f, 0.25f})
        m.Paint(Asphalt, 0.2f).Box({x, Road + 0.04f, 0}, {0.07f, 0.06f, track.length});
}

void AddRunway(ModelBuilder& m, const Lengthwise& runway) {
    m.Paint(Tarmac).Plate({0, Road, 0}, {runway.width, runway.length}).Paint(Paper);
    for (const float z : runway.Every(2.5f)) m.Plate({0, Paintwork, z * 0.85f}, {0.16f, 1.2f});
    for (const float end : {-1.0f, 1.0f}) {
        for (const float share : {-0.36f, -0.18f, 0.0f, 0.18f, 0.36f})
            m.Plate({share * runway.width, Paintwork, end * (runway.length / 2 - 1)}, {0.25f, 1.3f});
    }
}

void AddField(ModelBuilder& m, const Lengthwise& field, const Color& soil, const Color& crop) {
    AddSlab(m.Paint(soil), {-Vector2(field.width, field.length) / 2.0f, {field.width, field.length}}, 0.8f,
            Road - 0.01f);
    for (const float z : field.Every(1))
        m.Paint(crop).HipRoof({0, Road - 0.02f, z * 0.95f}, {field.width - 0.8f, 0.24f, 0.7f}, 0.96f, 0.05f);
}

void AddSurface(ModelBuilder& m, const CityPlan::Surface& surface) {
    // Must live through the whole switch, since each helper draws in its frame. A square area runs
    // along z.
    const Lengthwise along(m, surface.area, surface.area.size.x > surface.area.size.y);
    switch (surface.kind) {
        case SurfaceKind::Road:
            return AddRoad(m, along);
        case SurfaceKind::Bridge:
            return AddBridge(m, along);
        case SurfaceKind::Boardwalk:
            return AddBoardwalk(m, along);
        case SurfaceKind::Rails:
            return AddRails(m, along);
        case SurfaceKind::Runway:
            return AddRunway(m, along);
        case SurfaceKind::Paving:
            return Fill(m.Paint(Stone),
                        {-Vector2(along.width, along.length) / 2.0f, {along.width, along.length}},
                        Road - 0.03f);
        case SurfaceKind::Wheat:
            return AddField(m, along, Color::FromHex(0xDDB65C), Color::FromHex(0xF5D76E));
        case SurfaceKind::Crops:
            return AddField(m, along, Earth, Leaf);
        case SurfaceKind::Lavender:
            return AddField(m, along, Color::FromHex(0xA9BE7C), Lilac);
    }
}

}  // namespace

// Splits the stretch into equal parts, at least step wide where that fits, and gives their
// middles, never the ends: 0 to 10 with step 2.3 makes 4 parts and the places 1.25, 3.75, 6.25 and
// 8.75. If the stretch is shorter than step or runs backwards, one place comes back, its middle.
std::vector<float> Spread(float from, float to, float step) {
    const int count = std::max(1, static_cast<int>((to - from) / step));
    std::vector<float> places;
    for (int i = 0; i < count; ++i)
        places.push_back(std::lerp(from, to, (static_cast<float>(i) + 0.5f) / static_cast<float>(count)));
    return places;
}

// The outline goes round the four corners, from +x over +z, with 6 points to each, or 3 on a
// coarse model. radius must not exceed half the shorter side, or the hubs pass each other and the
// outline crosses itself. The underside stays open.
void AddSlab(ModelBuilder& model, const Rect& area, float radius, float top, float thickness) {
    const int steps = model.IsCoarse() ? 2 : 5;
    std::vector<Vector3> outline;
    for (int corner = 0; corner < 4; ++corner) {
        const Vector2 side(corner == 0 || corner == 3 ? 1 : -1, corner < 2 ? 1 : -1);
        const Vector2 hub = area.Center() + side * (area.size / 2.0f - radius);
        for (int step = 0; step <= steps; ++step) {
            const float angle =
                glm::radians(90.0f * static_cast<float>(corner * steps + step) / static_cast<float>(steps));
            outline.push_back(AtHeight(hub + Vector2(std::cos(angle), std::sin(angle)) * radius, top));
        }
    }
    model.Face(outline, Up);
    if (thickness <= 0) return;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Vector3 a = outline[i], b = outline[(i + 1) % outline.size()];
        // Where the radius is 0 or half a side, neighbouring points fall together and would give a
        // face without area.
        if (glm::distance(a, b) < 0.001f) continue;
        const Vector3 side[] = {a, b, b - Up * thickness, a - Up * thickness};
        // The direction from the centre tells Face which way is out.
        model.Face(side, a - AtHeight(area.Center(), top));
    }
}

std::shared_ptr<Mesh> MakeStreetMesh(const CityPlan& plan, int detail) {
    ModelBuilder model(detail);
    model.Bevel(0);
    for (const CityPlan::Block& block : plan.blocks) AddBlock(model, block);
    AddMarkings(model, plan);
    for (const CityPlan::Surface& surface : plan.surfaces) AddSurface(model, surface);
    return model.Build("Streets", 0);
}

}  // namespace Velmora
