#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Velmora {

// Shakes the cameras that follow a rig (VirtualCamera).
class ImpulseSource : public Component {
public:
    float strength = 0.2f;  // how far a view is pushed by a velocity of 1
    float duration = 0.4f;
    float shakes = 3;  // there and back, until it has come to rest
    float reach = 0;   // beyond it nobody feels anything; 0: felt everywhere alike

    void Emit(const Vector3& place, const Vector3& velocity) const;

    static void Describe(Description& source);
};

// What shakes at the moment: Application::Get<Impulses>().
class Impulses {
public:
    Vector3 PushAt(const Vector3& place);  // how far a view from there is moved now

private:
    friend class ImpulseSource;
    struct Impulse {
        Vector3 place, push;
        double start;
        float duration, shakes, reach;
    };
    std::vector<Impulse> impulses;
};

}  // namespace Velmora
