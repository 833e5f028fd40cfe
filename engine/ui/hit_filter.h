#pragma once

#include "engine/maths/vector.h"

namespace Velmora {

class Camera;
template <class T>
class Ref;

// A component that lets some touches fall through the graphics of its object. It may change touch targets and
// test hits itself while it decides.
class HitFilter {
public:
    virtual bool IsHit(const Vector2& screenPoint, const Ref<Camera>& camera) = 0;

protected:
    ~HitFilter() = default;
};

}  // namespace Velmora
