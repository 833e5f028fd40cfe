/*
 * Records where a list of scene objects stands locally, then makes a graph node that writes those
 * values over the pose it receives.
 */
#include "world/animation/default_pose_job.h"

#include "engine/animation/rig.h"

namespace Velmora {

namespace {

void Put(Pose& pose, int firstChannel, const Vector3& value) {
    // A negative channel means there is nothing to write to.
    if (firstChannel < 0) return;
    // Assignment drops what was summed so far, and weight 1 makes the value count in full.
    for (int i = 0; i < 3; ++i) pose.At(firstChannel + i) = {.sum = value[i], .weight = 1};
}

}  // namespace

// Reads the places at the moment of the call, so the parts must exist and stand at rest.
void DefaultPoseJob::BindTransforms(const std::vector<Ref<SceneObject>>& parts) {
    joints.clear();
    for (const Ref<SceneObject>& part : parts) {
        const Transform& place = part->GetTransform();
        joints.push_back({part, place.LocalPosition(), place.LocalAngles(), place.LocalScale()});
    }
}

MotionGraph::Node DefaultPoseJob::AddTo(MotionGraph& graph) const {
    // The node keeps its own copy of the joints: binding again changes nothing in nodes already
    // added.
    return graph.AddJob([joints = joints](Pose& pose, Rig& rig) {
        if (joints.size() < 2) return;  // nothing that moves against something else
        for (const Joint& joint : joints) {
            if (!joint.object) continue;
            using enum AnimatedProperty::Own;
            Put(pose, rig.ChannelOf(*joint.object, Position), joint.position);
            Put(pose, rig.ChannelOf(*joint.object, Rotation), joint.angles);
            Put(pose, rig.ChannelOf(*joint.object, Scale), joint.scale);
        }
    });
}

}  // namespace Velmora
