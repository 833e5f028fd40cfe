#pragma once

#include "assets/visuals/asset_library_instance.h"
#include "ui/libraries/folder_resource_provider.h"

namespace Velmora {

enum class TransitionType { None, SimpleFadeIn, ScreenshotBlur };

struct TransitionData {
    TransitionType transitionType = TransitionType::None;
    std::shared_ptr<Template> transition;

    static void Describe(Description& data);
};

// "TransitionLibrary/<id>.transitions.yaml"
struct TransitionLibrary {
    std::vector<TransitionData> transitionList;

    std::shared_ptr<Template> GetTransitionByType(TransitionType type) const;  // empty when it has none
    static void Describe(Description& library);
};

struct TransitionLibraryResourceHasChanged : ScriptableResourcesHaveChanged<TransitionLibrary> {};

class TransitionResourceServiceProvider
    : public DataFolderProvider<TransitionLibrary, TransitionLibraryResourceHasChanged> {
public:
    TransitionResourceServiceProvider()
        : FolderResourceProvider({{"TransitionLibrary", "DefaultTransitionLibrary"}}) {}
};

struct TransitionLibraryInstanceHasUpdated
    : VisualResourceDirectMessageFor<TransitionResourceServiceProvider> {};

// Fetches the two transitions of a screen at its start, from the library with its id.
class TransitionCommunicationComponent
    : public ScriptableLibraryInstance<TransitionLibrary, std::shared_ptr<Template>,
                                       TransitionLibraryInstanceHasUpdated> {
public:
    TransitionType transitionInType = TransitionType::None, transitionOutType = TransitionType::None;

    void Initialize(const Ref<SceneObject>& anchor, std::function<void()> onFetched);
    // What wasn't fetched isn't played.
    void PlayTransitionIn() { Play(transitionIn); }
    void PlayTransitionOut() { Play(transitionOut); }
    std::shared_ptr<Template> GetLibraryElement(const UniqueId& id) const override;  // throws

    void OnStart() override { NotifyNewId(); }
    static void Describe(Description& component);

private:
    void OnAssigned(
        const std::shared_ptr<ScriptableObjectResourceReference<TransitionLibrary>>& reference) override;
    void Play(const std::shared_ptr<Template>& transition) const;

    Ref<SceneObject> transitionAnchor;
    std::function<void()> onTransitionFetched;
    std::shared_ptr<Template> transitionIn, transitionOut;
};

}  // namespace Velmora
