#pragma once

#include "engine/animation/clip.h"

namespace Velmora {

// Names of states and parameters, hashed once where they are used often:
//     static constexpr int AppearState = AnimatorHash("Appear");
constexpr int AnimatorHash(std::string_view name) {
    std::uint32_t hash = 2166136261u;
    for (const char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    return static_cast<int>(hash & 0x7FFFFFFF);  // always positive
}

// A state or parameter, by its name or by the hash of it. Only to pass along; keep the hash.
struct AnimatorId {
    AnimatorId(const char* name) : AnimatorId(std::string_view(name)) {}
    AnimatorId(const std::string& name) : AnimatorId(std::string_view(name)) {}
    AnimatorId(std::string_view name) : hash(AnimatorHash(name)), name(name) {}
    AnimatorId(int hash) : hash(hash) {}

    std::string Text() const { return name.empty() ? "#" + std::to_string(hash) : std::string(name); }

    int hash;
    std::string_view name;
};

// Which movement an object shows, and when it changes to another.
//
//   parameters: { PlayIn: trigger, PlayOut: trigger, IsOpen: false, Count: 0, Blend: 0.0 }
//   states:                                       # the first one is where it begins
//     - name: Hidden
//       clip: BannerHidden
//       then: { to: In, when: PlayIn }
//     - name: In
//       clip: BannerIn
//       speed: 2
//       then:                                     # the first that fits is taken
//         - { to: Hidden, when: [not IsOpen, Count > 3], blend: 0.1 }
//         - { to: Shown, atEnd: true }            # "when" may add conditions
//     - name: Shown
//       blends: { by: Blend, clips: { 0: BannerLeft, 1: BannerRight } }   # a list for several
//   fromAny: { to: Hidden, when: HideAtOnce }
struct AnimatorController {
    struct Parameter {
        enum class Kind { Bool, Int, Float, Trigger };
        std::string name;
        int hash = 0;
        Kind kind = Kind::Trigger;
        float value = 0;
    };
    struct Condition {
        enum class Test { Is, IsNot, Equal, Unequal, Above, Below };
        int parameter = 0;
        Test test = Test::Is;
        float value = 0;
    };
    struct Transition {
        int to = 0;
        bool atEnd = false;
        float blend = 0;  // seconds
        std::vector<Condition> conditions;
    };
    // Clips mixed by the value of a parameter; their events don't count.
    struct Blend {
        int parameter = 0;
        std::vector<std::pair<float, std::shared_ptr<const Clip>>> clips;
    };
    struct State {
        std::string name;
        int hash = 0;
        std::shared_ptr<const Clip> clip;  // may be missing
        std::vector<Blend> blends;
        float speed = 1;
        std::vector<Transition> transitions;

        float Length() const;
        bool Loops() const;
    };

    std::string name;
    std::vector<Parameter> parameters;
    std::vector<State> states;
    std::vector<Transition> fromAny;

    static AnimatorController Read(const TextNode& text, std::string_view name);
    int FindParameter(int hash) const;  // -1: none
    int FindState(int hash) const;
};

}  // namespace Velmora
