#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/camera_view.h"
#include "engine/graphics/material.h"
#include "engine/graphics/render_list.h"

namespace Velmora {

// A small city by the sea: thirty lots with some two hundred buildings, streets, trees and cars. It shows how
// the parts of the kit look together, and is what the speed of drawing is measured with.
class CityBlock {
public:
    explicit CityBlock(int detail = 0);  // as for MakeModel
    CityBlock(const CityBlock&) = delete;

    void AddTo(RenderList& list) const;
    int BuildingCount() const { return buildingCount; }

    // Looks at a place on the ground from a distance of 13 (close) to 55 (far).
    static CameraView Camera(const Vector2& screenSize, const Vector3& target, float yaw, float zoom);

private:
    void Place(std::string_view model, const Vector3& place, float yaw = 0);
    void Add(std::shared_ptr<Mesh> mesh, const Material& material, const Matrix4& matrix);
    void FillLot(const Vector3& corner, int index);

    struct Thing {
        std::shared_ptr<Mesh> mesh;
        const Material* material;
        Matrix4 matrix;
    };
    const int detail;
    Material paint{"Standard"}, water{"Water"};
    std::vector<Thing> things;
    std::vector<std::pair<std::string_view, std::shared_ptr<Mesh>>> models;
    int buildingCount = 0;
};

}  // namespace Velmora
