#pragma once

#include "assets/visuals/visual_resource_service.h"
#include "world/animation/animation_library.h"

namespace Velmora {

struct AnimationLibraryResourceHasChanged : ScriptableResourcesHaveChanged<AnimationLibrary> {};

// The clips of buildings: "AnimationLibrary/" and the id. All variants of a building share those of the first.
class AnimationLibraryResourceServiceProvider
    : public ScriptableObjectResourceServiceProvider<AnimationLibrary, AnimationLibraryResourceHasChanged> {
public:
    std::vector<std::string> ResourceKeywords() const override { return {"AnimationLibrary/"}; }

protected:
    void Init() override { AddSupportedAssignable("AnimationLibrary", "DefaultAnimationLibrary"); }
    UniqueId AdjustResourceId(const UniqueId& id) const override {
        return UniqueId::Replace(Tags::Variants, Tags::v1, id);
    }
};

struct AnimationResourceInstanceHasUpdated
    : VisualResourceDirectMessageFor<AnimationLibraryResourceServiceProvider> {};

}  // namespace Velmora
