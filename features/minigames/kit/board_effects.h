/*
 * Declares a component that holds references to particle systems, which Describe exposes as a
 * field, and plays or stops them together.
 */
#pragma once

#include <vector>

#include "engine/maths/vector.h"
#include "engine/scene/component.h"

namespace Velmora {

class ParticleSystem;

// Effects that play together.
class ParticleSystemWrapper : public Component {
public:
    void PlayAll();
    void PlayAt(const Vector3& worldPosition);
    void StopAll();

    static void Describe(Description& wrapper);

private:
    std::vector<Ref<ParticleSystem>> particles;
};

}  // namespace Velmora
