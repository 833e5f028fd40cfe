#pragma once

#include <optional>
#include <string>
#include <vector>

#include "art/modelling/town_houses.h"
#include "core/ids/unique_id.h"
#include "engine/animation/curve.h"
#include "engine/maths/shapes.h"
#include "engine/text/text_node.h"

namespace Velmora {

// A city as its text in "Cities/" has it; docs/cities.md explains the text. Points on the ground are (x, z).
struct CityPlan {
    static constexpr float StreetWidth = 2;
    static constexpr float PavementWidth = 0.8f;
    static constexpr float PavementRim = 0.22f;  // of the street, beyond the block
    // Heights. The lots lie at 0.
    static constexpr float LawnLevel = -0.02f, PavementLevel = -0.04f, RoadLevel = -0.13f, LandLevel = -0.17f,
                           WaterLevel = -0.6f;

    // Stands for somebody in the streets, wherever models are named.
    static constexpr std::string_view Citizen = "Citizen";

    struct StartingBuilding {
        UniqueId id;
        Vector3Int cellPosRot;
        TextNode text;
    };

    // Has either cells to build on, or the model of a station or a public service.
    struct Lot {
        UniqueId id;
        std::vector<Vector2Int> cells;
        std::string model;
        float turn = 0;  // of the model
        Vector2Int size{0, 0};
        std::vector<StartingBuilding> starts;
        Vector2 card{0, 0};  // where it stands until the lot is owned, in cells
        Rect block;
        TextNode text;

        Vector2 Center() const { return block.Center(); }
        Vector2 Origin() const { return Center() - Vector2(size - 1) / 2.0f; }  // the middle of cell (0, 0)
        Rect Area() const;
    };

    // What streets go around.
    enum class BlockKind { Lot, Houses, Town, Park, Meadow, Square, Parking };
    struct Block {
        BlockKind kind;
        Rect area;
    };

    enum class SurfaceKind { Road, Bridge, Boardwalk, Rails, Paving, Runway, Wheat, Crops, Lavender };
    struct Surface {
        SurfaceKind kind;
        Rect area;
    };

    enum class BankKind { Beach, Quay };
    struct Bank {
        BankKind kind = BankKind::Quay;
        float width = 1;
        Curve line;  // the z of the water's edge, by x
    };

    // Things that stand at a point, in a row, or anywhere in an area; or that go around one.
    struct Scatter {
        enum class Way { At, Along, Within, Around };
        std::vector<std::string> names;  // models, or else props
        bool isProp = false;
        int count = 1;
        Way way = Way::At;
        Vector2 from{0, 0}, to{0, 0};
        std::optional<float> turn;  // none: each one its own way
        float scale = 1;
        std::string on = "Land";  // what "within" keeps to: Land, Beach, Boardwalk or Water
        // On the way around.
        float speed = 1;              // below 0 anticlockwise
        std::optional<float> height;  // flies
        bool comesBack = true;        // otherwise it is seen on its way there only
    };

    struct Marker {
        std::string kind;
        Vector2 place;
    };

    UniqueId id;
    TextNode light;
    Vector2 cameraStart{0, 0};
    float cameraTurn = 0;
    Rect cameraBounds;

    Architecture architecture = Architecture::Seaside;
    std::vector<std::string> trees, cars;
    std::string streetTree, bus;
    bool drivesOnTheLeft = false;
    Bank northBank;                 // the land lies north of it
    std::optional<Bank> southBank;  // none at the sea

    std::vector<Lot> lots;
    std::vector<Block> blocks;
    std::vector<Surface> surfaces;  // later ones lie on top
    std::vector<Scatter> scatters;
    std::vector<Marker> markers;
    TextNode lotsText;

    // Throws a TextError with file and line.
    static CityPlan Read(const TextNode& text, std::string_view name);

    // How far inland a point lies; below 0 it is in the water.
    float DistanceFromWater(const Vector2& point) const;
    const Bank& BankAt(const Vector2& point) const;
    const Block* BlockAt(const Vector2& point, float margin = 0) const;
    const Surface* SurfaceAt(const Vector2& point, float margin = 0) const;
    float HeightAt(const Vector2& point) const;
};

inline Vector3 AtHeight(const Vector2& point, float height) {
    return {point.x, height, point.y};
}

}  // namespace Velmora
