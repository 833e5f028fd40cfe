#pragma once

#include <memory>
#include <vector>

#include "engine/base/event.h"
#include "engine/graphics/render_list.h"
#include "engine/maths/shapes.h"
#include "engine/scene/component.h"
#include "world/scenery/city_life.h"

namespace Velmora {

struct CityPlan;

// Draws all of a city that goes by itself: land, water, streets with their traffic, the houses around the lots,
// people, woods. These are thousands of things, so they are no scene objects, and they are made only when the
// city is first drawn: a run without pictures pays nothing for them.
class CityScenery : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Description& scenery);

private:
    struct Piece {
        DrawItem item;
        Bounds reach;  // of itself and its shadow
    };

    void Build();
    void Add(std::shared_ptr<Mesh> mesh, const Material& material, ShadowCasting shadows,
             const Matrix4& matrix = Matrix4(1));
    void Collect(RenderList& list);

    std::shared_ptr<const CityPlan> plan;
    std::shared_ptr<Material> paint, water;

    std::vector<std::shared_ptr<Mesh>> meshes;
    std::vector<Piece> pieces;
    std::vector<DrawItem> inSight;  // of the pieces, until the camera moves
    Matrix4 viewOfSight{1};
    CityLife life;
    bool isCoarse = false;
    EventToken collecting = 0;
};

}  // namespace Velmora
