#pragma once

#include <vector>

#include "engine/animation/motion_graph.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// Puts the parts of a visual back to where they stood when it was bound, whatever the animator's own states
// did with them: a firm ground for the clips that are added on top.
class DefaultPoseJob {
public:
    void BindTransforms(const std::vector<Ref<SceneObject>>& parts);
    MotionGraph::Node AddTo(MotionGraph& graph) const;

private:
    struct Joint {
        Ref<SceneObject> object;
        Vector3 position, angles, scale;
    };
    std::vector<Joint> joints;
};

}  // namespace Velmora
