/*
 * Plays an AnimatorController on an object. Callers set parameters or choose states on an
 * AnimatorMachine that is made when first needed, and Wake signs the animator up with the
 * movement. Move then advances the machine and, where there is one, the graph, applies their pose
 * through the rig and sends the events. Listeners called on the way may disable the animator or
 * give it another controller, so the machine in use is held by a local pointer and IsMoving is
 * asked again after such calls.
 */
#include "engine/animation/animator.h"

#include "engine/animation/motion_graph.h"
#include "engine/assets/field_kinds.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"

namespace Velmora {

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::Describe(Description& animator) {
    using Self = Animator;
    animator.Add<&Self::controller, &Self::keepState, &Self::speed>();
    animator.AddOperation("SetTrigger", &Animator::SetTriggerNamed);
    animator.AddOperation("Play", &Animator::PlayNamed);
}

void StateBehaviour::Describe(Description& behaviour) {
    behaviour.Add<&StateBehaviour::state>();
}

void Animator::SetController(std::shared_ptr<const AnimatorController> newController) {
    controller = std::move(newController);
    Reset();
    Wake();
}

// Made late, so that an animator works before it was created, and again after a new controller.
void Animator::Reset() {
    machine = controller ? std::make_shared<AnimatorMachine>(controller) : nullptr;
}

void Animator::Wake() {
    // An inactive animator is left alone here; OnEnabled wakes it later.
    if (IsActiveAndEnabled()) GetMovement().Wake(Movement::Kind::Animator, *this, *this);
}

void Animator::Set(AnimatorId parameter, float value) {
    if (!machine) Reset();
    // Without a controller there is no machine, and the name then counts as unknown like any
    // other.
    const int index = machine ? controller->FindParameter(parameter.hash) : -1;
    if (index >= 0) {
        // An unchanged value must not wake an animator that has come to rest.
        if (machine->Parameter(index) == value) return;
        machine->SetParameter(index, value);
        return Wake();
    }
    // Each unknown parameter is reported once per animator, not at every call.
    if (std::find(reported.begin(), reported.end(), parameter.hash) != reported.end()) return;
    reported.push_back(parameter.hash);
    WriteLog(LogSeverity::Warning,
             "The animator of '" + Object().Path() + "' has no parameter '" + parameter.Text() + "'");
}

float Animator::Get(AnimatorId parameter) const {
    const int index = controller ? controller->FindParameter(parameter.hash) : -1;
    if (index < 0) return 0;
    // Before the machine exists, the parameter has the value that the controller gives it.
    return machine ? machine->Parameter(index) : controller->parameters[index].value;
}

void Animator::Play(AnimatorId state, float fromShare) {
    if (!machine) Reset();
    const int index = machine ? controller->FindState(state.hash) : -1;
    if (index < 0) {
        WriteLog(LogSeverity::Error,
                 "The animator of '" + Object().Path() + "' has no state '" + state.Text() + "'");
        // Kept so that the next Move reports this state as left, and whoever waits for its end is
        // not left waiting.
        missingStates.push_back(state.hash);
        // Asks the movement directly, without the check in Wake, because Move sends these reports
        // even when the animator is not moving.
        GetMovement().Wake(Movement::Kind::Animator, *this, *this);
    } else {
        // Play gets this animator and may call listeners; the copy keeps the machine alive if one
        // of them replaces it.
        const std::shared_ptr<AnimatorMachine> playing = machine;
        playing->Play(index, fromShare, *this);
    }
    Wake();
}

int Animator::CurrentState() const {
    if (!controller) return 0;
    // Without a machine this is the first state, so a controller needs at least one.
    return controller->states[machine ? machine->State() : 0].hash;
}

void Animator::Rebind() {
    // The rig is let go of before it returns to rest, and ShowMoment makes a new one from the
    // object as it then is.
    if (const std::shared_ptr<Rig> moved = std::exchange(rig, nullptr)) moved->Rest();
    Reset();
    Wake();
}

void Animator::Evaluate(double seconds) {
    Move(seconds);
}

void Animator::SetSpeed(float newSpeed) {
    speed = newSpeed;
    Wake();
}

void Animator::OnEnabled() {
    Wake();
}

void Animator::OnDisabled() {
    // Switching off only the component keeps the state; it is lost when the object is inactive,
    // unless keepState is set.
    if (!keepState && !Object().IsActive()) Reset();
}

bool Animator::Move(double seconds) {
    // The list is emptied first, so a listener may call Play and add to it without disturbing this
    // loop. What it adds is sent by the next Move.
    for (const int missing : std::exchange(missingStates, {})) stateExited(missing);
    if (!IsMoving()) return false;
    if (!machine) Reset();
    seconds *= speed;
    const std::shared_ptr<AnimatorMachine> playing = machine;
    bool goesOn = playing && playing->Advance(seconds, *this);
    // A listener has stopped the animator or replaced its machine, so this moment is not shown.
    // True asks for another Move, which starts with the new state of things.
    if (!IsMoving() || machine != playing) return true;
    // The graph's clip events are collected and sent only after ShowMoment, so their listeners
    // find the object in its new pose.
    std::vector<MotionGraph::Call> calls;
    if (graph) goesOn |= graph->Advance(seconds, calls);
    ShowMoment();
    for (const MotionGraph::Call& call : calls) {
        if (IsMoving()) OnClipEvent(*call.clip, *call.event);
    }
    if (IsMoving()) posed();
    // At speed 0 the pose is shown once and the animator rests until something wakes it, as
    // SetSpeed does.
    return goesOn && speed != 0;
}

void Animator::ShowMoment() {
    if (!rig) rig = std::make_shared<Rig>(Object(), keepsPlace);
    const std::shared_ptr<Rig> shown = rig;
    // Moved out and back at the end, so that its memory can serve again. Clear takes out what the
    // last moment left.
    Pose pose = std::move(sparePose);
    pose.Clear();
    // The graph has precedence and gets the machine as well, which is null when there is no
    // controller.
    if (graph)
        graph->Sample(*shown, machine.get(), pose);
    else if (machine)
        machine->Sample(*shown, pose);
    shown->Apply(pose, static_cast<bool>(graph));
    sparePose = std::move(pose);
}

void Animator::OnStateEntered(int state) {
    const int hash = controller->states[state].hash;
    for (const Ref<StateBehaviour>& behaviour : Object().GetAll<StateBehaviour>()) {
        // A behaviour may have vanished through one called before it, hence the check. One without
        // a state's name hears of every state.
        if (behaviour && (behaviour->state.empty() || AnimatorHash(behaviour->state) == hash))
            Guard(
                "entering a state", [&] { behaviour->OnStateEntered(*this); },
                controller->states[state].name);
    }
    stateEntered(hash);
}

void Animator::OnStateExited(int state) {
    const int hash = controller->states[state].hash;
    for (const Ref<StateBehaviour>& behaviour : Object().GetAll<StateBehaviour>()) {
        if (behaviour && (behaviour->state.empty() || AnimatorHash(behaviour->state) == hash))
            Guard(
                "leaving a state", [&] { behaviour->OnStateExited(*this); }, controller->states[state].name);
    }
    // Comes after the behaviours, so listeners of the signal find their work already done.
    stateExited(hash);
}

void Animator::OnClipEvent(const Clip& clip, const Clip::Event& event) {
    CallEvent(Object(), clip, event);
}

}  // namespace Velmora
