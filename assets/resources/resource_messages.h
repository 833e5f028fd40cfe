#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/resources/resource_reference.h"
#include "assets/resources/resource_tree.h"
#include "assets/resources/scene_object_resource_reference.h"
#include "assets/resources/scene_reference.h"
#include "core/messaging/message.h"

namespace Velmora {

// Asks the resource service for all assets of one kind in some folders. It answers once, as soon as it knows
// all assets of the game.
class RequestCallbackOnChange : public RequestMessage {
public:
    // Each path names folders and ends in "/": "Scenes/".
    void Init(const std::vector<std::string>& paths) {
        for (const std::string& path : paths) resourceTags.push_back(FoldersOf(path));
    }
    std::vector<std::vector<std::string>> resourceTags;

    using Family = RequestCallbackOnChange;
};

// The answer. A component hears all of its answers under this type and tells them apart by their class.
class ResourcesHaveChangedResponse : public ResponseMessage {
public:
    using Family = ResourcesHaveChangedResponse;
    const RequestCallbackOnChange& Source() const {
        return static_cast<const RequestCallbackOnChange&>(*OriginalRequest());
    }

    virtual bool Match(const ResourceLoader& loader) const = 0;
    virtual void Add(const std::shared_ptr<ResourceLoader>& loader) = 0;
};

template <class TReference>
class ResourcesHaveChanged : public ResourcesHaveChangedResponse {
public:
    std::vector<std::shared_ptr<TReference>> references;  // new ones, for the receiver alone

    bool Match(const ResourceLoader& loader) const override {
        return &loader.ResourceType() == &TypeOf<typename TReference::ResourceType>();
    }
    void Add(const std::shared_ptr<ResourceLoader>& loader) override {
        references.push_back(std::make_shared<TReference>(loader));
    }
};

// Derive an answer of your own from one of these, and ask for it by its name:
//   struct PropsHaveChanged : SceneObjectResourcesHaveChanged {};
//   auto request = Create<RequestCallbackOn<PropsHaveChanged>>();
//   request->Init({"PropsLibrary/"});
class ScenesHaveChanged : public ResourcesHaveChanged<SceneReference> {};
class SceneObjectResourcesHaveChanged : public ResourcesHaveChanged<SceneObjectResourceReference> {};
template <class T>
class ScriptableResourcesHaveChanged : public ResourcesHaveChanged<ScriptableObjectResourceReference<T>> {};

template <class TResponse>
struct RequestCallbackOn : RequestCallbackOnChange {
    using Response = TResponse;
};

}  // namespace Velmora
