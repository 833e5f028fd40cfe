#pragma once

#include <memory>
#include <string_view>
#include <unordered_map>

#include "engine/scene/field_kinds.h"

namespace Velmora {

struct AnimatorController;
struct Clip;
struct Timeline;

// Makes the components of this folder known to scene files.
void RegisterAnimationComponents();

// The clips, animators and timelines of all texts that were read, by name. One per application.
class Animations {
public:
    // A text with any of the lists "clips", "animators" and "timelines". What it refers to must stand before,
    // or in a text that was read earlier.
    void Read(const TextNode& text);

    template <class T>
    void Add(std::shared_ptr<const T> animation) {
        const std::string name = animation->name;
        Of<T>()[name] = std::move(animation);
    }
    template <class T>
    std::shared_ptr<const T> Find(std::string_view name) {  // nullptr when there is none
        const auto found = Of<T>().find(std::string(name));
        return found == Of<T>().end() ? nullptr : found->second;
    }

private:
    template <class T>
    using ByName = std::unordered_map<std::string, std::shared_ptr<const T>>;
    template <class T>
    ByName<T>& Of() {
        return std::get<ByName<T>>(all);
    }

    std::tuple<ByName<Clip>, ByName<AnimatorController>, ByName<Timeline>> all;
};

// One that a text names or, written out in place of its name, makes for itself. Unknown names throw.
template <class T>
std::shared_ptr<const T> ReadAnimation(const TextNode& text);
template <>
std::shared_ptr<const Clip> ReadAnimation(const TextNode& text);
template <>
std::shared_ptr<const AnimatorController> ReadAnimation(const TextNode& text);
template <>
std::shared_ptr<const Timeline> ReadAnimation(const TextNode& text);

// Fields that refer to them.
template <class T>
    requires(std::is_same_v<T, Clip> || std::is_same_v<T, AnimatorController> || std::is_same_v<T, Timeline>)
struct FieldKind<std::shared_ptr<const T>> {
    static void Read(std::shared_ptr<const T>& value, const TextNode& text, FieldContext&) {
        value = text.IsEmpty() ? nullptr : ReadAnimation<T>(text);
    }
    static std::string Write(const std::shared_ptr<const T>& value) { return value ? value->name : "none"; }
};

}  // namespace Velmora
