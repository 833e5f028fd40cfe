/*
 * Fills the application's store of animations from texts and resolves what other texts refer to.
 * Animations::Read checks the names of the lists and then takes in clips, animators and timelines,
 * in that order. The ReadAnimation functions share FindOrRead, which builds what is written out in
 * place or looks a name up in the store of the current application.
 */
#include "engine/animation/animations.h"

#include "engine/animation/animator.h"
#include "engine/animation/director.h"
#include "engine/app/application.h"

namespace Velmora {

namespace {

template <class T>
void ReadAll(Animations& animations, const TextNode* list, const char* kind) {
    if (!list) return;
    for (const TextNode& text : list->Items()) {
        const std::string& name = text.Require("name").Word();
        // Add would replace an earlier one without a word. Each type has its own map, so a clip
        // and a timeline may share a name.
        if (animations.Find<T>(name)) text.Fail("there is already " + std::string(kind) + " '" + name + "'");
        animations.Add<T>(std::make_shared<const T>(T::Read(text)));
    }
}

template <class T>
std::shared_ptr<const T> FindOrRead(const TextNode& text, const char* kind) {
    // Not added to the store: it belongs to this reader alone, and no other text can find it by
    // name.
    if (text.HasEntries()) return std::make_shared<const T>(T::Read(text));
    std::shared_ptr<const T> found = Application::Current().Get<Animations>().Find<T>(text.Word());
    if (!found) text.Fail("there is no " + std::string(kind) + " '" + text.Word() + "'");
    return found;
}

}  // namespace

void RegisterAnimationComponents() {
    RegisterComponents<Animator, Director, SignalReceiver>();
}

void Animations::Read(const TextNode& text) {
    // Runs before anything is added, so a misspelt list such as "clip" fails instead of being
    // passed over.
    for (const auto& [name, value] : text.Entries()) {
        if (name != "clips" && name != "animators" && name != "timelines")
            value.Fail("'" + name + "' is none of clips, animators and timelines");
    }
    // Clips come first, because names are looked up while an animator or timeline is read and must
    // be in the store by then.
    ReadAll<Clip>(*this, text.Find("clips"), "a clip");
    ReadAll<AnimatorController>(*this, text.Find("animators"), "an animator");
    ReadAll<Timeline>(*this, text.Find("timelines"), "a timeline");
}

template <>
std::shared_ptr<const Clip> ReadAnimation(const TextNode& text) {
    return FindOrRead<Clip>(text, "clip");
}
template <>
std::shared_ptr<const AnimatorController> ReadAnimation(const TextNode& text) {
    return FindOrRead<AnimatorController>(text, "animator");
}
template <>
std::shared_ptr<const Timeline> ReadAnimation(const TextNode& text) {
    return FindOrRead<Timeline>(text, "timeline");
}

}  // namespace Velmora
