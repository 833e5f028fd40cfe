#pragma once

#include "assets/resources/scene_object_resource_reference.h"
#include "assets/visuals/visual_resource_messages.h"
#include "assets/visuals/visual_scene_object.h"
#include "core/messaging/message_service.h"

namespace Velmora {

// Holds a library of things to show (colours, sprites, models): the one with its own id. Each new id is asked
// for at the provider that TUpdateMessage is meant for.
template <class TResourceReference, class TUpdateMessage>
class AssetLibraryInstance : public VisualSceneObjectInstance<TResourceReference> {
public:
    std::function<void()> onAssetAssigned;

    virtual bool IsLibraryAvailable() const = 0;

protected:
    bool HasLoadedUniqueId() const override { return true; }
    void NotifyNewId() override {
        auto message = Message::Create<TUpdateMessage>();
        message->Init(*this);
        Bus().Send(message);
    }
    void OnAssigned(const std::shared_ptr<TResourceReference>&) override {
        if (onAssetAssigned) onAssetAssigned();
    }
};

// The library is a component on a template, which is copied below this object.
template <class TLibraryType, class TLibraryElement, class TUpdateMessage>
class BlueprintLibraryInstance : public AssetLibraryInstance<SceneObjectResourceReference, TUpdateMessage> {
    using Base = AssetLibraryInstance<SceneObjectResourceReference, TUpdateMessage>;

public:
    virtual TLibraryElement GetLibraryElement(const UniqueId& id) const = 0;
    bool IsLibraryAvailable() const override { return static_cast<bool>(library); }

protected:
    void OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) override {
        SceneObject& copy = reference->Instantiate(&this->Object());
        ClearIdDependencies();  // only now, so that a library that both ids share stays loaded
        library = copy.Get<TLibraryType>();
        Base::OnAssigned(reference);
    }
    void ClearIdDependencies() override {
        if (library) library->Object().Destroy();
        library = nullptr;
    }

    Ref<TLibraryType> library;
};

// The library is a data asset.
template <class TLibraryType, class TLibraryElement, class TUpdateMessage>
class ScriptableLibraryInstance
    : public AssetLibraryInstance<ScriptableObjectResourceReference<TLibraryType>, TUpdateMessage> {
    using Reference = ScriptableObjectResourceReference<TLibraryType>;
    using Base = AssetLibraryInstance<Reference, TUpdateMessage>;

public:
    virtual TLibraryElement GetLibraryElement(const UniqueId& id) const = 0;
    bool IsLibraryAvailable() const override { return library.has_value(); }

protected:
    void OnAssigned(const std::shared_ptr<Reference>& reference) override {
        library = reference->GetHandle();
        Base::OnAssigned(reference);
    }
    void ClearIdDependencies() override { library.reset(); }

    std::optional<ResourceInstance<TLibraryType>> library;
};

}  // namespace Velmora
