#pragma once

#include <memory>
#include <vector>

#include "engine/maths/shapes.h"
#include "world/scenery/citizen.h"
#include "world/scenery/city_plan.h"
#include "world/scenery/dressing.h"

namespace Velmora {

class Frustum;

// A way around a rectangle, whose corners are bends.
struct Circuit {
    Rect area;
    float bend = 1;

    struct Step {
        Vector2 place, heading;
    };
    float Length() const;
    Step At(float distance) const;  // clockwise, seen from above
};

// What is under way in a city by itself: cars and buses around their blocks, trains, boats, gulls, people. Where
// each is follows from the time alone, so a city that nobody sees costs nothing.
class CityLife {
public:
    void Build(const CityPlan& plan, const std::vector<PlacedThing>& people);
    void Collect(RenderList& list, const Frustum& seen, const Vector3& eye, const Material& paint,
                 double time) const;

private:
    enum class Manner { Drives, Sails, Flies };

    struct Traveller {
        std::shared_ptr<Mesh> mesh;
        Circuit circuit;
        float speed = 1;  // below 0 anticlockwise
        float start = 0;  // how far it has come at the beginning
        float height = 0, scale = 1;
        Manner manner = Manner::Drives;
        bool comesBack = true;
    };
    struct Person {
        int look;
        CitizenHabit habit;
        Matrix4 home;
    };

    void AddTraffic(const CityPlan& plan);
    void AddJourney(const CityPlan& plan, const CityPlan::Scatter& journey);

    std::vector<Traveller> travellers;
    std::vector<Person> people;
    std::vector<CitizenMeshes> looks;
};

}  // namespace Velmora
