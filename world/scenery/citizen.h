#pragma once

#include <array>
#include <memory>

#include "art/modelling/citizens.h"
#include "engine/base/event.h"
#include "engine/maths/vector.h"
#include "engine/scene/component.h"

namespace Velmora {

class Material;
class Mesh;
struct RenderList;

using CitizenMeshes = std::array<std::shared_ptr<Mesh>, CitizenPostures>;
CitizenMeshes LoadCitizen(int look);

// How somebody in the streets passes the time. All of it follows from the time alone, so there is nothing to step
// while nobody looks.
struct CitizenHabit {
    enum class Kind { Walks, Looks, Jumps };

    Kind kind = Kind::Looks;
    float start = 0;     // in seconds, so that not all do the same
    float reach = 0.6f;  // walks so far to both sides, along z

    void Draw(RenderList& list, const CitizenMeshes& meshes, const Material& material, const Matrix4& home,
              const Vector3& eye, double time) const;
};

// One of them as a prop, who takes part in what the props of a lot do.
class Citizen : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Description& citizen);

private:
    void Collect(RenderList& list);

    CitizenHabit::Kind habit = CitizenHabit::Kind::Looks;
    std::shared_ptr<Material> paint;

    CitizenMeshes meshes;
    CitizenHabit doing;
    EventToken collecting = 0;
};

}  // namespace Velmora
