#include "ui/transitions/transition_library.h"

#include "core/log/debug_tools.h"
#include "engine/base/enum.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

void TransitionData::Describe(Description& data) {
    using Self = TransitionData;
    data.Add<&Self::transitionType, &Self::transition>();
}

std::shared_ptr<Template> TransitionLibrary::GetTransitionByType(TransitionType type) const {
    const auto found = std::ranges::find(transitionList, type, &TransitionData::transitionType);
    if (found != transitionList.end()) return found->transition;
    DebugTools::LogError("Transition of type {0} does not exist in the library", EnumName(type));
    return nullptr;
}

void TransitionLibrary::Describe(Description& library) {
    library.Add<&TransitionLibrary::transitionList>();
}

void TransitionCommunicationComponent::Initialize(const Ref<SceneObject>& anchor,
                                                  std::function<void()> onFetched) {
    transitionAnchor = anchor;
    onTransitionFetched = std::move(onFetched);
}

void TransitionCommunicationComponent::OnAssigned(
    const std::shared_ptr<ScriptableObjectResourceReference<TransitionLibrary>>& reference) {
    ScriptableLibraryInstance::OnAssigned(reference);
    const auto fetch = [&](TransitionType type) {
        return type == TransitionType::None ? nullptr : reference->TypedResource()->GetTransitionByType(type);
    };
    transitionIn = fetch(transitionInType);
    transitionOut = fetch(transitionOutType);
    if (onTransitionFetched) onTransitionFetched();
}

void TransitionCommunicationComponent::Play(const std::shared_ptr<Template>& transition) const {
    if (transition && transitionAnchor)
        transition->Instantiate(&*transitionAnchor).SetLayer(transitionAnchor->Layer());
}

std::shared_ptr<Template> TransitionCommunicationComponent::GetLibraryElement(const UniqueId&) const {
    throw Error("Transitions are chosen by their type: GetLibraryElement is not implemented");
}

void TransitionCommunicationComponent::Describe(Description& component) {
    using Self = TransitionCommunicationComponent;
    AssignableBehaviour::Describe(component);
    component.Add<&Self::transitionInType, &Self::transitionOutType>();
}

}  // namespace Velmora
