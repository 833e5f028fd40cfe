/*
 * Builds and runs the motion graph that puts extra clips over an animator's controller. Adding a
 * clip just marks the graph as outdated; the rebuild follows in the next update or right before a
 * full-body clip plays. Clips and their nodes are paired by index, so the lists grow at the end
 * and a number once given stays valid. The component is enabled while there is a rebuild or a fade
 * to handle and switches itself off afterwards.
 */
#include "world/animation/visual_playable_graph.h"

#include "engine/animation/animator.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"

namespace Velmora {

void VisualPlayableGraph::OnCreated() {
    // Described clips go in front and get the lowest numbers: with two of them, the first clip
    // added later is number 2. This has to run before clips are added or the graph is made, as it
    // shifts what is already listed.
    fullBodyClips.insert(fullBodyClips.begin(), defaultFullBodyClips.begin(), defaultFullBodyClips.end());
    additiveClips.insert(additiveClips.begin(), defaultAdditiveClips.begin(), defaultAdditiveClips.end());
    SetEnabled(false);
}

void VisualPlayableGraph::InitGraph(std::shared_ptr<const AnimatorController> controller,
                                    const std::vector<Ref<SceneObject>>& parts) {
    animator = Object().GetBelow<Animator>(Include::Inactive);
    animator->SetController(std::move(controller));
    graph = std::make_unique<MotionGraph>(*animator);
    // RebuildFullGraph makes a node just for clips beyond the end of these lists, so emptying them
    // gets all clips a node in the new graph.
    fullBodyPlayables.clear();
    additivePlayables.clear();
    // Has to precede the rebuild, because the pose node copies the bound places when it is added.
    defaultPose.BindTransforms(parts);
    RebuildFullGraph();
    SetEnabled(HasFullBodyClips() || HasAdditiveClips());
}

bool VisualPlayableGraph::HasController() const {
    return graph && animator && animator->Controller();
}

// Works before InitGraph too: the clip waits in the list until there is a graph.
int VisualPlayableGraph::AddFullBodyClip(std::shared_ptr<const Clip> clip) {
    fullBodyClips.push_back(std::move(clip));
    needGraphRebuild = true;
    SetEnabled(true);
    return static_cast<int>(fullBodyClips.size()) - 1;
}

int VisualPlayableGraph::AddAdditiveClip(const std::vector<std::shared_ptr<const Clip>>& clips) {
    // Taken before the insertion: with three clips present, a list of two gets 3 and 4, and the
    // answer is 3.
    const std::size_t first = additiveClips.size();
    additiveClips.insert(additiveClips.end(), clips.begin(), clips.end());
    needGraphRebuild = true;
    SetEnabled(true);
    return static_cast<int>(first);
}

void VisualPlayableGraph::PlayFullBody(int index, float blendTime) {
    if (index < 0 || index >= static_cast<int>(fullBodyClips.size()))
        throw IndexError("'" + Name() + "' has no full-body clip " + std::to_string(index));
    if (!graph) throw StateError("'" + Name() + "' can't play before its graph was made");
    // A clip added in this frame has no node yet, and the lines below look it up by index.
    if (needGraphRebuild) RebuildFullGraph();
    fullBodyActiveIndex = index;
    fullBodyBlendTime = 0;
    fullBodyClipDuration = fullBodyClips[index]->length;
    // Half the length at most, so that fading in ends before fading out begins: a clip of 2 s with
    // a blend time of 1.5 s fades for 1 s each way.
    fullBodyBlendDuration = std::min(blendTime, fullBodyClipDuration / 2);
    RefreshWeights();
    graph->SetTime(fullBodyPlayables[index], 0);
    graph->Play(fullBodyPlayables[index]);
    SetEnabled(true);
}

void VisualPlayableGraph::OnUpdate() {
    // Without a graph the mark stays set, and InitGraph does the rebuild.
    if (needGraphRebuild && graph) RebuildFullGraph();
    if (fullBodyActiveIndex >= 0) {
        if (fullBodyBlendTime <= fullBodyClipDuration) {
            fullBodyBlendTime += Application::Current().GetClock().DeltaTime();
            return RefreshWeights();
        }
        // The index goes first, so that RefreshWeights clears the selector. With the length at 0
        // the weight comes out negative and is clamped to 0, which gives the picture back to the
        // other input.
        fullBodyActiveIndex = -1;
        fullBodyClipDuration = 0;
        RefreshWeights();
    }
    SetEnabled(false);
}

// A trapezoid over the clip's length. For 2 s with a fade of 0.5 s, the weight is 0.5 at 0.25 s, 1
// from 0.5 s to 1.5 s and 0.5 again at 1.75 s. The first check also prevents a division by zero.
float VisualPlayableGraph::FullBodyWeight() const {
    if (fullBodyBlendDuration < 0.00001f) return 0;
    const auto since = static_cast<float>(fullBodyBlendTime);
    const float share = std::min(since, fullBodyClipDuration - since) / fullBodyBlendDuration;
    return std::clamp(share, 0.0f, 1.0f);
}

void VisualPlayableGraph::RefreshWeights() {
    // Selector and mixer are made just for full-body clips; without any there is nothing to
    // weight.
    if (!HasFullBodyClips()) return;
    for (int i = 0; i < static_cast<int>(fullBodyPlayables.size()); ++i)
        graph->SetWeight(fullBodySelector, i, i == fullBodyActiveIndex ? 1 : 0);
    const float weight = FullBodyWeight();
    graph->SetWeight(fullBodyMixer, 0, 1 - weight);
    graph->SetWeight(fullBodyMixer, 1, weight);
}

// Nodes of clips stay, so that what is playing goes on; all between them is made anew.
void VisualPlayableGraph::RebuildFullGraph() {
    needGraphRebuild = false;
    for (const Node node : std::exchange(joints, {})) graph->Remove(node);
    // What passes through here is removed at the next rebuild, so clip nodes must not.
    const auto join = [this](Node node) { return joints.emplace_back(node); };

    Node shown = join(graph->AddController());
    if (HasFullBodyClips() || HasAdditiveClips()) {
        const Node pose = join(defaultPose.AddTo(*graph));
        graph->Connect(shown, pose, 0);
        shown = pose;
    }
    if (HasAdditiveClips()) {
        // Input 0 carries the pose below, so clip i sits on layer i + 1, and three clips need four
        // inputs.
        const Node layers = join(graph->AddLayers(static_cast<int>(additiveClips.size()) + 1));
        graph->Connect(shown, layers, 0);
        for (std::size_t i = 0; i < additiveClips.size(); ++i) {
            // Reached just for clips new since the last rebuild. Older ones are connected again
            // without a restart.
            if (i == additivePlayables.size()) {
                additivePlayables.push_back(graph->AddClip(additiveClips[i]));
                graph->Play(additivePlayables[i]);
            }
            const int layer = static_cast<int>(i) + 1;
            graph->SetAdditive(layers, layer, true);
            graph->Connect(additivePlayables[i], layers, layer);
        }
        shown = layers;
    }
    if (HasFullBodyClips()) {
        fullBodySelector = join(graph->AddMixer(static_cast<int>(fullBodyClips.size())));
        for (std::size_t i = 0; i < fullBodyClips.size(); ++i) {
            if (i == fullBodyPlayables.size()) fullBodyPlayables.push_back(graph->AddClip(fullBodyClips[i]));
            graph->Connect(fullBodyPlayables[i], fullBodySelector, static_cast<int>(i));
        }
        fullBodyMixer = join(graph->AddMixer(2));
        graph->Connect(shown, fullBodyMixer, 0);
        graph->Connect(fullBodySelector, fullBodyMixer, 1);
        shown = fullBodyMixer;
        // The mixers are new, so their weights are set again from the running time; a clip in
        // mid-fade keeps its share.
        RefreshWeights();
    }
    graph->SetSource(shown);
    animator->Evaluate(1 / 30.0f);
}

void VisualPlayableGraph::Describe(Description& component) {
    component.Add("fullBodyClips", &VisualPlayableGraph::defaultFullBodyClips);
    component.Add("additiveClips", &VisualPlayableGraph::defaultAdditiveClips);
}

}  // namespace Velmora
