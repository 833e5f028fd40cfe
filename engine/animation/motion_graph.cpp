/*
 * Blends clips, an animator's own controller and custom jobs through a graph of nodes. Each node
 * names its inputs with a weight, and evaluation starts at the source and descends recursively.
 * Advance moves the clips on and collects the events they pass, while Sample builds the pose for
 * the times reached. Connect refuses circles, which both recursions rely on to end. Changes that
 * can affect the pose wake the animator.
 */
#include "engine/animation/motion_graph.h"

#include "engine/animation/animator.h"
#include "engine/base/guard.h"

namespace Velmora {

MotionGraph::MotionGraph(Animator& animator) : output(&animator) {
    animator.graph = this;
}

MotionGraph::~MotionGraph() {
    MarkDestroyed();
    Wake();
}

void MotionGraph::Wake() {
    if (output) output->Wake();
}

MotionGraph::Node MotionGraph::Add(Entry entry) {
    // Numbers go up and aren't given out again after a removal, so an old handle fails in At
    // instead of reaching a newer node.
    nodes.emplace(++lastNode, std::move(entry));
    return static_cast<Node>(lastNode);
}

MotionGraph::Node MotionGraph::AddController() {
    return Add({.kind = Kind::Controller});
}

MotionGraph::Node MotionGraph::AddClip(std::shared_ptr<const Clip> clip) {
    if (!clip) throw ArgumentError("A node of a motion graph needs a clip");
    return Add({.kind = Kind::Clip, .clip = std::move(clip)});
}

MotionGraph::Node MotionGraph::AddMixer(int inputs) {
    return Add({.kind = Kind::Mixer, .inputs = std::vector<Source>(inputs)});
}

MotionGraph::Node MotionGraph::AddLayers(int layers) {
    return Add({.kind = Kind::Layers, .inputs = std::vector<Source>(layers)});
}

MotionGraph::Node MotionGraph::AddJob(Job job) {
    return Add({.kind = Kind::Job, .inputs = std::vector<Source>(1), .job = std::move(job)});
}

void MotionGraph::Remove(Node node) {
    // Throws for an unknown node before anything is changed.
    At(node);
    nodes.erase(static_cast<int>(node));
    for (auto& [id, entry] : nodes) {
        for (Source& input : entry.inputs) {
            // Only the connection goes; the weight and the additive mark of that input stay.
            if (input.node == node) input.node = Node::None;
        }
    }
    if (source == node) source = Node::None;
    Wake();
}

bool MotionGraph::Has(Node node) const {
    return nodes.contains(static_cast<int>(node));
}

MotionGraph::Entry& MotionGraph::At(Node node) {
    const auto found = nodes.find(static_cast<int>(node));
    if (found == nodes.end()) throw KeyError("This node isn't in the motion graph");
    return found->second;
}

MotionGraph::Source& MotionGraph::Input(Node node, int input) {
    std::vector<Source>& inputs = At(node).inputs;
    if (input < 0 || input >= static_cast<int>(inputs.size()))
        throw IndexError("A node of a motion graph has no input " + std::to_string(input));
    return inputs[input];
}

void MotionGraph::Connect(Node from, Node to, int input, float weight) {
    std::vector<Node> below{from};
    // Walks everything that feeds the new input, itself included. If A already feeds B, connecting
    // B to A finds A below B and throws, with the graph still unchanged. It goes by index because
    // the list grows during the walk.
    for (std::size_t i = 0; i < below.size(); ++i) {
        if (below[i] == to) throw ArgumentError("A motion graph can't run in a circle");
        for (const Source& next : At(below[i]).inputs) {
            if (next.node != Node::None) below.push_back(next.node);
        }
    }
    Source& place = Input(to, input);
    place.node = from;
    place.weight = weight;
    Wake();
}

void MotionGraph::SetSource(Node node) {
    At(node);
    source = node;
    Wake();
}

void MotionGraph::SetWeight(Node node, int input, float weight) {
    Input(node, input).weight = weight;
    Wake();
}

void MotionGraph::SetAdditive(Node layers, int layer, bool additive) {
    Input(layers, layer).additive = additive;
    Wake();
}

void MotionGraph::Play(Node clip) {
    At(clip).plays = true;
    Wake();
}

void MotionGraph::Stop(Node clip) {
    At(clip).plays = false;
}

void MotionGraph::SetTime(Node clip, double seconds) {
    Entry& entry = At(clip);
    entry.time = seconds;
    // At the very start, an event at time 0 is still to be passed on; after a jump to a later
    // time, an event exactly there is not.
    entry.isFresh = seconds <= 0;
    Wake();
}

float MotionGraph::Length(Node clip) const {
    const Entry& entry = At(clip);
    return entry.clip ? entry.clip->length : 0;
}

bool MotionGraph::Advance(double seconds, std::vector<Call>& calls) {
    const bool goesOn = Advance(source, seconds, 1, calls);
    // Clips add their events one after the other, so they are put in order of how far into the
    // step they fall. Equal moments keep the order of the graph.
    std::stable_sort(calls.begin(), calls.end(),
                     [](const Call& a, const Call& b) { return a.after < b.after; });
    return goesOn;
}

bool MotionGraph::Advance(Node node, double seconds, float weight, std::vector<Call>& calls) {
    if (node == Node::None) return false;
    Entry& entry = At(node);
    bool goesOn = false;
    for (const Source& input : entry.inputs)
        goesOn |= Advance(input.node, seconds, weight * input.weight, calls);
    if (!entry.clip || !entry.plays) return goesOn;

    const Clip& clip = *entry.clip;
    const double from = entry.time;
    entry.time += seconds;
    // A weight that fell to nothing in this very step still counts, or the last event of a clip that fades
    // out would be lost.
    const bool hasWeight = weight > 0;
    if (hasWeight || entry.hadWeight) {
        const double length = clip.length;
        // The time of a looping clip isn't wrapped, so passes are counted from its start. With a
        // length of 2, a step from 3.5 to 4.5 begins at pass 2 and also covers pass 4, where an
        // event at 0.5 falls on 4.5, 1 second into the step.
        const double firstPass = clip.loop && length > 0 ? std::floor(from / length) * length : 0;
        for (double pass = firstPass; pass <= entry.time; pass += length) {
            for (const Clip::Event& event : clip.events) {
                const double at = pass + event.time;
                // The start of the step is left out and its end included, so an event on the
                // border of two steps is told once.
                if (at > entry.time || at < from || (at == from && !entry.isFresh)) continue;
                calls.push_back({at - from, entry.clip, &event});
            }
            // Also keeps a looping clip of length 0 from repeating the same pass forever.
            if (!clip.loop || length <= 0) break;
        }
    }
    entry.isFresh = false;
    entry.hadWeight = hasWeight;
    return clip.loop || entry.time < clip.length;
}

// Fills the pose with the node's own content first, then blends in its inputs in order, and lets a
// job work on the result. In a node of layers the first input is the base and later ones cover it
// by their weight. An additive layer is sampled as a difference, and that carries down to all the
// clips below it.
void MotionGraph::Sample(Node node, Rig& rig, AnimatorMachine* machine, bool asDifference, Pose& pose) {
    if (node == Node::None) return;
    Entry& entry = At(node);
    if (entry.kind == Kind::Controller && machine) machine->Sample(rig, pose);
    if (entry.kind == Kind::Clip)
        rig.Sample(entry.clip, static_cast<float>(entry.time), 1, pose, asDifference);
    for (std::size_t i = 0; i < entry.inputs.size(); ++i) {
        const Source& input = entry.inputs[i];
        if (input.weight == 0) continue;
        const bool additive = entry.kind == Kind::Layers && input.additive;
        // Each input gets a pose of its own, so that its weight applies to the whole branch and to
        // nothing blended before.
        Pose part;
        Sample(input.node, rig, machine, additive || asDifference, part);
        if (additive)
            pose.AddOffset(part, input.weight);
        else if (entry.kind == Kind::Layers && i > 0)
            pose.Cover(part, input.weight);
        else
            pose.Add(part, input.weight);
    }
    if (entry.job) Guard("a job of a motion graph", [&] { entry.job(pose, rig); });
}

}  // namespace Velmora
