/*
 * Registers clips, animators and timelines as kinds of assets, each built by its type's own Read,
 * and reads a clip that a text names or contains.
 */
#include "engine/animation/animation_assets.h"

#include "engine/animation/animator_controller.h"
#include "engine/animation/timeline.h"
#include "engine/assets/authored_kind.h"
#include "engine/assets/field_kinds.h"

namespace Velmora {

namespace {

template <class T>
void AddKind(Assets& assets, const char* ending) {
    AddAuthoredKind<T>(assets, ending, [](const TextNode& text, const std::string& name) {
        return std::make_shared<T>(T::Read(text, name));
    });
}

}  // namespace

void AddAnimationKinds(Assets& assets) {
    AddKind<Clip>(assets, ".clip.yaml");
    AddKind<AnimatorController>(assets, ".animator.yaml");
    AddKind<Timeline>(assets, ".timeline.yaml");
}

std::shared_ptr<const Clip> ReadClip(const TextNode& text) {
    // Entries mean that the clip is written out here. It has no file to be named after, so its
    // place in the text is passed as the name.
    if (text.HasEntries()) return std::make_shared<const Clip>(Clip::Read(text, text.Place()));
    std::shared_ptr<const Clip> clip;
    FieldContext none;
    FieldKind<std::shared_ptr<const Clip>>::Read(clip, text, none);
    // Reading the field may leave the clip null, which callers of ReadClip are not to get.
    if (!clip) text.Fail("a clip is missing");
    return clip;
}

}  // namespace Velmora
