#pragma once

#include <memory>
#include <vector>

#include "engine/animation/motion_graph.h"
#include "world/animation/default_pose_job.h"

namespace Velmora {

// Lays the game's own clips over what the animator of a visual does: additive ones all the time, full-body
// ones once, in place of everything else.
//
//   controller -> default pose -> + additive clips -+-> shown
//                                  full-body clips -+
class VisualPlayableGraph : public Component {
public:
    // The animator on this object or below it shows the graph. The parts are what clips move.
    void InitGraph(std::shared_ptr<const AnimatorController> controller,
                   const std::vector<Ref<SceneObject>>& parts);
    bool HasController() const;

    // Each answers the number of the clip, of the first one for a list. It can be played at once.
    int AddFullBodyClip(std::shared_ptr<const Clip> clip);
    int AddAdditiveClip(std::shared_ptr<const Clip> clip) { return AddAdditiveClip(std::vector{clip}); }
    int AddAdditiveClip(const std::vector<std::shared_ptr<const Clip>>& clips);
    bool HasFullBodyClips() const { return !fullBodyClips.empty(); }
    bool HasAdditiveClips() const { return !additiveClips.empty(); }

    // Fades in and out within the length of the clip. Without a blend time nothing of it is seen.
    void PlayFullBody(int index, float blendTime);
    int ActiveFullBodyClip() const { return fullBodyActiveIndex; }  // -1: none
    float FullBodyWeight() const;

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override { graph.reset(); }

    static void Describe(Description& component);

private:
    using Node = MotionGraph::Node;

    void RebuildFullGraph();
    void RefreshWeights();

    std::vector<std::shared_ptr<const Clip>> defaultFullBodyClips, defaultAdditiveClips;
    std::vector<std::shared_ptr<const Clip>> fullBodyClips, additiveClips;
    bool needGraphRebuild = false;

    Ref<Animator> animator;
    std::unique_ptr<MotionGraph> graph;
    DefaultPoseJob defaultPose;
    std::vector<Node> fullBodyPlayables, additivePlayables;  // one for each clip
    std::vector<Node> joints;                                // all others
    Node fullBodySelector{}, fullBodyMixer{};

    double fullBodyBlendTime = 0;  // since the active clip began
    float fullBodyClipDuration = 0;
    float fullBodyBlendDuration = 0;
    int fullBodyActiveIndex = -1;
};

}  // namespace Velmora
