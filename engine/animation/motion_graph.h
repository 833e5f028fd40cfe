#pragma once

#include <functional>

#include "engine/animation/animator_machine.h"

namespace Velmora {

class Animator;

// A tree of movements with free weights that an animator shows in place of its own states alone:
//
//   MotionGraph graph(animator);
//   const auto idle = graph.AddController();
//   const auto landing = graph.AddClip(clip);
//   const auto mixer = graph.AddMixer(2);
//   graph.Connect(idle, mixer, 0, 1);
//   graph.Connect(landing, mixer, 1, 0);
//   graph.SetSource(mixer);
//
// It goes on by itself as long as the animator does. Clips call their events while they have any weight.
class MotionGraph : public Tracked {
public:
    enum class Node : int { None = 0 };
    using Job = std::function<void(Pose&, Rig&)>;

    explicit MotionGraph(Animator& output);
    ~MotionGraph() override;

    Node AddController();                            // what the animator's controller shows
    Node AddClip(std::shared_ptr<const Clip> clip);  // stands still until it is played
    Node AddMixer(int inputs);   // the sum of its inputs by their weights, which needn't add up to 1
    Node AddLayers(int layers);  // each covers what is below it by its weight, or adds to it
    Node AddJob(Job job);        // changes the pose of its one input
    void Remove(Node node);
    bool Has(Node node) const;

    void Connect(Node from, Node to, int input, float weight = 1);
    void SetSource(Node node);  // what the animator shows

    void SetWeight(Node node, int input, float weight);
    float Weight(Node node, int input) const { return Input(node, input).weight; }
    // An additive layer gives the difference to the beginning of its clips.
    void SetAdditive(Node layers, int layer, bool additive);

    void Play(Node clip);
    void Stop(Node clip);
    void SetTime(Node clip, double seconds);
    double Time(Node clip) const { return At(clip).time; }
    float Length(Node clip) const;

private:
    friend class Animator;
    enum class Kind { Controller, Clip, Mixer, Layers, Job };
    struct Source {
        Node node = Node::None;
        float weight = 0;
        bool additive = false;
    };
    struct Entry {
        Kind kind = Kind::Mixer;
        std::vector<Source> inputs;
        std::shared_ptr<const Clip> clip;
        Job job;
        double time = 0;
        bool plays = false;
        bool isFresh = true;     // the event at exactly its time is still to come
        bool hadWeight = false;  // in the last step
    };
    struct Call {
        double after;  // from the beginning of the step
        std::shared_ptr<const Clip> clip;
        const Clip::Event* event;
    };

    Node Add(Entry entry);
    Entry& At(Node node);
    const Entry& At(Node node) const { return const_cast<MotionGraph*>(this)->At(node); }
    Source& Input(Node node, int input);
    const Source& Input(Node node, int input) const {
        return const_cast<MotionGraph*>(this)->Input(node, input);
    }
    void Wake();

    bool Advance(double seconds, std::vector<Call>& calls);  // false when all of it rests
    bool Advance(Node node, double seconds, float weight, std::vector<Call>& calls);
    void Sample(Rig& rig, AnimatorMachine* machine, Pose& pose) { Sample(source, rig, machine, false, pose); }
    void Sample(Node node, Rig& rig, AnimatorMachine* machine, bool asDifference, Pose& pose);

    Ref<Animator> output;
    std::unordered_map<int, Entry> nodes;
    int lastNode = 0;
    Node source = Node::None;
};

}  // namespace Velmora
