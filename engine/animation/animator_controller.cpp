/*
 * Turns the text of a controller into parameters, states and transitions that point at each other
 * by index. The order of reading matters: parameters come first, then the names of the states, and
 * only then what the states contain, because conditions, blends and transitions look up both kinds
 * by hash and fail at their own place in the text when nothing is found. Once read, a controller
 * is plain data that the machine walks through and searches by hash.
 */
#include "engine/animation/animator_controller.h"

#include "engine/animation/animation_assets.h"

namespace Velmora {

namespace {

using Condition = AnimatorController::Condition;
using Parameter = AnimatorController::Parameter;
using Transition = AnimatorController::Transition;

// The kind follows from how the first value is written: "trigger", then "true" or "false", then a
// number. A dot makes the difference between the numbers, so 0 gives an Int and 0.0 a Float.
Parameter ReadParameter(const std::string& name, const TextNode& text) {
    Parameter parameter{name, AnimatorHash(name), Parameter::Kind::Trigger, 0};
    const std::string& word = text.Word();
    if (word == "trigger") return parameter;
    if (word == "true" || word == "false") {
        parameter.kind = Parameter::Kind::Bool;
        parameter.value = word == "true";
    } else {
        parameter.kind = word.find('.') == std::string::npos ? Parameter::Kind::Int : Parameter::Kind::Float;
        parameter.value = static_cast<float>(text.AsNumber());
    }
    return parameter;
}

// "IsOpen", "not IsOpen", "Count > 3"
Condition ReadCondition(const AnimatorController& controller, const TextNode& text) {
    // Starts with one empty word and opens another only behind a word that has letters, so several
    // spaces in a row count as one: "Count  > 3" still gives three words.
    std::vector<std::string> words(1);
    for (const char letter : text.Word()) {
        if (letter != ' ')
            words.back() += letter;
        else if (!words.back().empty())
            words.emplace_back();
    }
    // Two words are required, so that a parameter that is itself called "not" can still be
    // compared, as in "not > 3".
    const bool isNot = words.size() == 2 && words[0] == "not";
    Condition condition;
    const std::string& name = words[isNot ? 1 : 0];
    condition.parameter = controller.FindParameter(AnimatorHash(name));
    if (condition.parameter < 0) text.Fail("there is no parameter '" + name + "'");
    if (words.size() == 3) {
        // In the order of Condition::Test from Equal on, since the position found here is added to
        // it: "<" is at 3, Equal is 2, and 5 is Below. A new sign needs its place in both.
        constexpr std::string_view signs[] = {"==", "!=", ">", "<"};
        const auto sign = std::find(std::begin(signs), std::end(signs), words[1]);
        if (sign == std::end(signs)) text.Fail("'" + words[1] + "' is none of ==, !=, > and <");
        condition.test =
            static_cast<Condition::Test>(static_cast<int>(Condition::Test::Equal) + (sign - signs));
        condition.value = static_cast<float>(text.NumberIn(words[2]));
    } else {
        // Refuses what has neither the form of a comparison nor that of a plain test, such as
        // "Count 3", where the sign is missing.
        if (words.size() != (isNot ? 2u : 1u)) text.Fail("'" + text.Word() + "' is no condition");
        condition.test = isNot ? Condition::Test::IsNot : Condition::Test::Is;
    }
    return condition;
}

// Without text the list is empty, which is how a controller without "fromAny" comes through. The
// order of the text is kept, because the machine takes the first transition that fits. The names
// of the states must be known before this is called.
std::vector<Transition> ReadTransitions(const AnimatorController& controller, const TextNode* text) {
    std::vector<Transition> transitions;
    if (!text) return transitions;
    for (const TextNode& item : text->OneOrMany()) {
        Transition transition;
        for (const auto& [name, value] : item.Entries()) {
            if (name == "to") {
                transition.to = controller.FindState(AnimatorHash(value.Word()));
                if (transition.to < 0) value.Fail("there is no state '" + value.Word() + "'");
            } else if (name == "when") {
                for (const TextNode& condition : value.OneOrMany())
                    transition.conditions.push_back(ReadCondition(controller, condition));
            } else if (name == "atEnd") {
                transition.atEnd = value.AsBool();
            } else if (name == "blend") {
                transition.blend = static_cast<float>(value.AsNumber());
            } else {
                value.Fail("a transition has no entry '" + name + "'");
            }
        }
        // A missing target would otherwise leave "to" at 0 and lead to the first state unnoticed.
        item.Require("to");
        // An empty list of conditions counts as fulfilled, so a transition with neither entry
        // would leave its state as soon as it was entered. Writing "atEnd: false" alone is refused
        // as well.
        if (!transition.atEnd && transition.conditions.empty())
            item.Fail("a transition needs 'when' or 'atEnd'");
        transitions.push_back(std::move(transition));
    }
    return transitions;
}

// The entries of "clips" have their numbers as names, so each name is parsed as the value at which
// its clip shows alone.
AnimatorController::Blend ReadBlend(const AnimatorController& controller, const TextNode& text) {
    AnimatorController::Blend blend;
    const std::string& by = text.Require("by").Word();
    blend.parameter = controller.FindParameter(AnimatorHash(by));
    if (blend.parameter < 0) text.Fail("there is no parameter '" + by + "'");
    for (const auto& [value, clip] : text.Require("clips").Entries()) {
        blend.clips.emplace_back(static_cast<float>(clip.NumberIn(value)), ReadClip(clip));
    }
    if (blend.clips.empty()) text.Fail("a blend needs clips");
    // Sampling looks for the two neighbours of a value and counts on rising order, however the
    // text lists them. Clips with equal values stay in the order of the text.
    std::stable_sort(blend.clips.begin(), blend.clips.end(),
                     [](const auto& a, const auto& b) { return a.first < b.first; });
    return blend;
}

}  // namespace

// The longest clip counts, so the shorter ones of a blend end earlier. With no clip at all the
// length is 0, and the machine is at the end of the state at once. The speed isn't included.
float AnimatorController::State::Length() const {
    float length = clip ? clip->length : 0;
    for (const Blend& blend : blends) {
        for (const auto& [value, part] : blend.clips) length = std::max(length, part->length);
    }
    return length;
}

// The state's own clip decides. Without one it is the clip with the lowest value in the first
// blend; ReadBlend refuses empty blends, so there is a front to look at.
bool AnimatorController::State::Loops() const {
    if (clip) return clip->loop;
    return !blends.empty() && blends.front().clips.front().second->loop;
}

AnimatorController AnimatorController::Read(const TextNode& text, std::string_view givenName) {
    AnimatorController controller;
    controller.name = text.WordOr("name", givenName);
    text.AllowEntries({"name", "parameters", "states", "fromAny"}, "an animator has no entry '{0}'");
    if (const TextNode* parameters = text.Find("parameters")) {
        for (const auto& [name, value] : parameters->Entries())
            controller.parameters.push_back(ReadParameter(name, value));
    }
    const std::vector<TextNode>& states = text.Require("states").Items();
    if (states.empty()) text.Fail("an animator needs a state");
    // The names alone are entered first, so that a transition can lead to a state further down:
    // "In" may name "Shown" before that one is read. Two states of one name are refused, because a
    // search would stop at the first.
    for (const TextNode& state : states) {
        const std::string& name = state.Require("name").Word();
        if (controller.FindState(AnimatorHash(name)) >= 0) state.Fail("there are two states '" + name + "'");
        controller.states.push_back({name, AnimatorHash(name)});
    }
    for (std::size_t i = 0; i < states.size(); ++i) {
        // This reference stays valid because the list of states no longer grows in this loop.
        State& state = controller.states[i];
        for (const auto& [name, value] : states[i].Entries()) {
            if (name == "clip") {
                state.clip = ReadClip(value);
            } else if (name == "speed") {
                state.speed = static_cast<float>(value.AsNumber());
            } else if (name == "blends") {
                for (const TextNode& blend : value.OneOrMany())
                    state.blends.push_back(ReadBlend(controller, blend));
            } else if (name == "then") {
                state.transitions = ReadTransitions(controller, &value);
            } else if (name != "name") {
                // The name was taken in the first round and is merely let through here; any other
                // unknown entry is an error, so a misspelt word doesn't pass in silence.
                value.Fail("a state has no entry '" + name + "'");
            }
        }
    }
    controller.fromAny = ReadTransitions(controller, text.Find("fromAny"));
    return controller;
}

// Compares the hash and not the name, and takes the first match. The index also fits the machine's
// own list of values, which has the same order.
int AnimatorController::FindParameter(int hash) const {
    const auto found = std::find_if(parameters.begin(), parameters.end(),
                                    [=](const auto& parameter) { return parameter.hash == hash; });
    return found == parameters.end() ? -1 : static_cast<int>(found - parameters.begin());
}

// Also used while the states are still being entered. An index found then stays right, because
// states are only added at the end.
int AnimatorController::FindState(int hash) const {
    const auto found =
        std::find_if(states.begin(), states.end(), [=](const auto& state) { return state.hash == hash; });
    return found == states.end() ? -1 : static_cast<int>(found - states.begin());
}

}  // namespace Velmora
