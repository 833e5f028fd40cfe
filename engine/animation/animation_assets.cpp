#include "engine/animation/animation_assets.h"

#include "engine/animation/animator_controller.h"
#include "engine/animation/timeline.h"
#include "engine/assets/field_kinds.h"
#include "engine/files/files.h"

namespace Velmora {

namespace {

template <class T>
void AddTextKind(Assets& assets, const char* ending) {
    assets.AddKind<T>({ending}, [](const std::string& path) {
        const std::string file = std::filesystem::path(path).filename().string();
        return std::make_shared<T>(
            T::Read(TextNode::Parse(ReadFile(path), path), file.substr(0, file.find('.'))));
    });
}

}  // namespace

void AddAnimationKinds(Assets& assets) {
    AddTextKind<Clip>(assets, ".clip.yaml");
    AddTextKind<AnimatorController>(assets, ".animator.yaml");
    AddTextKind<Timeline>(assets, ".timeline.yaml");
}

std::shared_ptr<const Clip> ReadClip(const TextNode& text) {
    if (text.HasEntries()) return std::make_shared<const Clip>(Clip::Read(text, text.Place()));
    std::shared_ptr<const Clip> clip;
    FieldContext none;
    FieldKind<std::shared_ptr<const Clip>>::Read(clip, text, none);
    if (!clip) text.Fail("a clip is missing");
    return clip;
}

}  // namespace Velmora
